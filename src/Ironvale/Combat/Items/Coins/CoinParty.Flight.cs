using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>
/// Moves the coins of a shower, which tanks can collect. Each coin is a particle, which the particle system moves and turns; this
/// class sets its speed and lets it bounce.
/// </summary>
public sealed partial class CoinParty
{
    /// <summary>
    /// The remaining seconds of a particle. They are set again in each frame, so that no particle ends by itself.
    /// </summary>
    private const float k_longLifetime = 1000;

    /// <summary>The speed in metres per second at which a coin that bounces up comes to rest.</summary>
    private const float k_stillSpeed = 0.4f;

    private static readonly List<CoinParty> s_Showers = [];

    private Coin[] m_coins = [];
    private bool m_firstFrame = true;

    /// <summary>Whether all coins have come out, and have gone again.</summary>
    private bool m_isOver;

    private float m_toEmit;
    private int m_CoinsEmited;

    /// <summary>The index of the next coin that comes out.</summary>
    private ushort m_coinID;

    /// <summary>
    /// Returns the place of the nearest coin that can still be collected, or null if there is none within the distance.
    /// </summary>
    public static Vector3? FindCoin(Vector3 from, float distance)
    {
        Vector3? nearest = null;
        var least = distance * distance;
        foreach (var shower in s_Showers)
        {
            // Until its first frame, the shower still contains the coins of its last use.
            if (shower.m_firstFrame || shower.m_isOver)
                continue;
            for (var slot = 0; slot < shower.m_coins.Length; slot++)
            {
                if (!shower.m_coins[slot].IsLive)
                    continue;
                var place = shower.m_coinSystem.Particles[slot].Position;
                var away = ((place - from) with { Y = 0 }).LengthSquared();
                if (away < least)
                {
                    nearest = place;
                    least = away;
                }
            }
        }
        return nearest;
    }

    protected override void OnEnabled()
    {
        s_Showers.Add(this);
        m_firstFrame = true;
        m_isOver = false;
    }

    protected override void OnDisabled() => s_Showers.Remove(this);

    protected override void OnFrame()
    {
        if (m_SyncCoins.Items.Count == 0)
        {
            Log.Warning($"{Name} m_SyncCoins = 0");
            return;
        }
        if (m_firstFrame)
        {
            m_firstFrame = false;
            LookAround();
            Array.Clear(m_coins);
            Park(m_coinSystem, m_maxBufferCoins);
            Park(m_glowSystem, Math.Max(1, m_maxBufferCoins / 8));
            return;
        }
        if (m_isOver)
            return;
        Emit();
        FindCollectors();
        var particles = m_coinSystem.Particles;
        var isEmpty = true;
        for (var slot = 0; slot < particles.Length; slot++)
        {
            particles[slot].Remaining = k_longLifetime;
            if (m_coins[slot].IsLive)
                Advance((ushort)slot, ref particles[slot]);
            else if (m_coins[slot].Collector is not null)
                Fly(slot);
            else
                continue;
            isEmpty = false;
        }
        if (Window.IsOpen)
            Shine(particles);
        if (isEmpty && AvaliableCoins > 0 && m_CoinsEmited >= AvaliableCoins)
            End();
    }

    /// <summary>Ends the work of a shower whose coins have all gone. It stays until its time is up, like any other.</summary>
    private void End()
    {
        m_isOver = true;
        m_coinSystem.Clear();
        m_glowSystem.Clear();
    }

    private static void Park(ParticleSystem system, int count)
    {
        system.Clear();
        system.Emit(count);
        foreach (ref var particle in system.Particles)
            Park(ref particle);
    }

    private static void Park(ref Particle particle)
    {
        particle.Position = GameConsts.k_parkPos;
        particle.Velocity = Vector3.Zero;
        particle.Remaining = k_longLifetime;
    }

    private void Emit()
    {
        m_toEmit += m_emissionRate * Clock.FrameTime;
        for (; m_toEmit > 0 && (AvaliableCoins == 0 || m_CoinsEmited < AvaliableCoins); m_toEmit--)
            Emit(m_coinID);
    }

    private void Emit(int slot)
    {
        var coin = m_SyncCoins.Items[slot % m_SyncCoins.Items.Count];
        m_coins[slot] = new Coin
        {
            IsLive = true,
            Lifetime = coin.lifetime,
            Roll = FindRoll(coin.velocity with { Y = 0 }, coin.lifetime),
        };
        ref var particle = ref m_coinSystem.Particles[slot];
        particle.Position = Position;
        particle.Velocity = coin.velocity with { Y = LimitRise(coin.velocity.Y) };
        particle.Spin = RandomSource.Shared.Between(m_minSpin, m_maxSpin) * (RandomSource.Shared.Fraction() > 0.5f ? 1 : -1);
        m_coinID = (ushort)((slot + 1) % m_maxBufferCoins);
        m_CoinsEmited++;
        // Clients count the coins themselves; only those that join later need the number.
        if (NetServer.IsActive)
            m_SyncCoinsEmited.SetQuietly((byte)m_CoinsEmited);
    }

    private void Advance(ushort slot, ref Particle particle)
    {
        ref var coin = ref m_coins[slot];
        var collector = FindCollector(particle.Position);
        if (coin.Lifetime < 0 || collector is not null)
        {
            coin.IsLive = false;
            FlyTo(slot, collector);
            if (collector?.m_PlayerIdentity is { IsLocalPlayer: true } player)
                Credit(player);
            if (collector is not null || NetServer.IsActive)
                HideEverywhere(slot);
            return;
        }
        coin.Lifetime -= Clock.FrameTime;
        if (coin.IsAtRest)
            return;
        coin.Rolled += Clock.FrameTime;
        var isRolling = IsFree(coin.Roll, coin.Rolled);
        if (!isRolling)
            particle.Velocity = particle.Velocity with { X = 0, Z = 0 };
        particle.Velocity.Y -= m_gravity * Clock.FrameTime;
        var floor = coin.Roll.FloorAt(coin.Rolled) + particle.Size / 2;
        if (particle.Position.Y >= floor)
            return;
        particle.Position.Y = floor;
        if (particle.Velocity.Y < 0)
            particle.Velocity.Y *= -m_bounceFactor;
        if (isRolling || particle.Velocity.Y > k_stillSpeed)
            return;
        coin.IsAtRest = true;
        particle.Velocity = Vector3.Zero;
    }

    private struct Coin
    {
        /// <summary>The seconds left in which the coin can be collected.</summary>
        public float Lifetime;

        /// <summary>The seconds since the coin came out.</summary>
        public float Rolled;

        public Roll Roll;

        /// <summary>Whether the coin has stopped rolling and bouncing.</summary>
        public bool IsAtRest;

        /// <summary>Whether the coin has come out and can still be collected.</summary>
        public bool IsLive;

        /// <summary>The tank to which the collected coin flies.</summary>
        public TankManager? Collector;

        /// <summary>The time at which the collected coin starts to fly.</summary>
        public double LeavesAt;

        public Vector3 CollectedFrom;
    }
}
