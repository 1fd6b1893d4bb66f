/*
 * Issues random token pairs and later maps a token back to its user's id. `open` files the two
 * tokens in separate in-memory maps, so `userOf` finds nothing for a refresh token and `spend`
 * nothing for an access token. Both give undefined for unknown and expired tokens alike.
 */
import { randomBytes } from 'node:crypto';
import type { Id, TokenData, User } from '../records';

export interface TokenLifetimes {
  accessSeconds?: number;
  refreshSeconds?: number;
}

/** The sessions of signed-in users. Tokens expire by the computer's clock, not by the service's simulated one. */
export class Sessions {
  private readonly access = new Map<string, { userId: Id; until: number }>();
  private readonly refresh = new Map<string, { userId: Id; until: number }>();

  constructor(private readonly lifetimes: TokenLifetimes) {}

  open(user: User, lifetimes: TokenLifetimes = {}): TokenData {
    // The call's lifetimes win over the constructor's, then come one hour and 30 days. `??` lets 0
    // through, which makes a token that has expired at once.
    const accessSeconds = lifetimes.accessSeconds ?? this.lifetimes.accessSeconds ?? 3600;
    const refreshSeconds = lifetimes.refreshSeconds ?? this.lifetimes.refreshSeconds ?? 30 * 24 * 3600;
    const [token, refreshToken] = [newToken(), newToken()];
    const [until, refreshUntil] = [Date.now() + accessSeconds * 1000, Date.now() + refreshSeconds * 1000];
    this.access.set(token, { userId: user.id, until });
    this.refresh.set(refreshToken, { userId: user.id, until: refreshUntil });
    return {
      token,
      refreshToken,
      expiresAt: new Date(until).toISOString(),
      refreshTokenExpiresAt: new Date(refreshUntil).toISOString(),
      role: user.role,
      subscriptionState: user.subscriptionState ?? '',
      locale: user.language,
    };
  }

  userOf(token: string) {
    const session = this.access.get(token);
    return session && session.until > Date.now() ? session.userId : undefined;
  }

  /** A refresh token can be used only once. */
  spend(refreshToken: string) {
    const session = this.refresh.get(refreshToken);
    // Deleted before the expiry check, so the token is used up even if it came too late.
    this.refresh.delete(refreshToken);
    return session && session.until > Date.now() ? session.userId : undefined;
  }
}

const newToken = () => randomBytes(24).toString('hex');
