import { ConfigProvider } from 'antd';
import { Component, useEffect, useState, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import '../kit/base/tokens.css';
import { orvaliaTheme } from '../kit/base/theme';

type Track = { id: string; title: string; artistName: string; file: string };

const USERS = ['location', 'location-admin', 'brand-admin', 'reseller', 'super-admin', 'new'];

async function ask<T>(path: string, options: RequestInit = {}): Promise<T> {
  const answer = await fetch(path, options);
  if (!answer.ok) throw new Error(`${path} answered ${answer.status}`);
  return answer.json();
}

function FirstLight() {
  const [name, setName] = useState('');
  const [tracks, setTracks] = useState<Track[]>([]);
  const [failure, setFailure] = useState<Error>();
  if (failure) throw failure;

  const signIn = async (user: string) => {
    const session = await ask<{ token: string }>('/control/session', {
      method: 'POST',
      body: JSON.stringify({ user }),
    });
    const headers = { Authorization: `Bearer ${session.token}` };
    const me = await ask<{ first_name: string; last_name: string }>('/api/user/me', { headers });
    setName(`${me.first_name} ${me.last_name}`);
    setTracks(await ask<Track[]>('/api/tracks?limit=5', { headers }));
  };

  useEffect(() => {
    document.title = name ? `${name} | Orvalia` : 'Orvalia Web App';
  }, [name]);

  return (
    <main style={{ maxWidth: 520, margin: '0 auto', padding: 24 }}>
      <h1>{name || 'Orvalia'}</h1>
      {!name &&
        USERS.map(user => (
          <p key={user}>
            <button type="button" onClick={() => signIn(user).catch(setFailure)}>
              Sign in as {user}
            </button>
          </p>
        ))}
      {tracks.map(track => (
        <figure key={track.id}>
          <figcaption>
            {track.title}, {track.artistName}
          </figcaption>
          {/* oxlint-disable-next-line jsx-a11y/media-has-caption -- music without words on screen */}
          <audio controls preload="metadata" src={track.file} />
        </figure>
      ))}
    </main>
  );
}

class Boundary extends Component<{ children: ReactNode }, { failure?: Error }> {
  override state: { failure?: Error } = {};
  static getDerivedStateFromError = (failure: Error) => ({ failure });
  override render() {
    if (!this.state.failure) return this.props.children;
    return <p role="alert">Orvalia could not start: {this.state.failure.message}</p>;
  }
}

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <ConfigProvider theme={orvaliaTheme} wave={{ disabled: true }}>
      <Boundary>
        <FirstLight />
      </Boundary>
    </ConfigProvider>,
  );
