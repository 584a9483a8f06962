using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>
/// Shows how a coin flies to the tank that has collected it. The player already has the coin, so the flight changes nothing in
/// the game.
/// </summary>
public sealed partial class CoinParty
{
    private const float k_flightSeconds = 0.8f;

    /// <summary>Seconds between two coins that leave, so that they form a line instead of covering each other.</summary>
    private const float k_betweenCoins = 0.058f;

    /// <summary>The height of the flight's arc, in metres.</summary>
    private const float k_arc = 0.8f;

    /// <summary>How far a coin swerves to one side, in metres. The next one swerves to the other.</summary>
    private const float k_swerve = 0.5f;

    /// <summary>The height in metres above the tank's position at which the coin disappears.</summary>
    private const float k_tankHeight = 1.2f;

    /// <summary>
    /// The distance in metres from the tank's middle at which the coin disappears, so that no coin covers the gun. Nearer coins
    /// fly straight up.
    /// </summary>
    private const float k_tankRadius = 4;

    /// <summary>
    /// The value of a particle's Turn, in degrees, at which a coin shows its face to the camera of a battle. It is more than a
    /// full turn, because it also tilts the particle, by seven tenths of the value.
    /// </summary>
    private const float k_facingTurn = 578;

    /// <summary>How far a flying coin turns to each side of <see cref="k_facingTurn"/>, in degrees.</summary>
    private const float k_wobble = 35;

    private double m_nextLeaves;

    private void FlyTo(int slot, TankManager? collector)
    {
        ref var particle = ref m_coinSystem.Particles[slot];
        if (collector is null || !Window.IsOpen)
        {
            Park(ref particle);
            return;
        }
        particle.Velocity = Vector3.Zero;
        particle.Spin = 0;
        m_coins[slot].Collector = collector;
        m_nextLeaves = Math.Max(Clock.GameTime, m_nextLeaves + k_betweenCoins);
        m_coins[slot].LeavesAt = m_nextLeaves;
        m_coins[slot].CollectedFrom = particle.Position;
    }

    private void Fly(int slot)
    {
        ref var coin = ref m_coins[slot];
        ref var particle = ref m_coinSystem.Particles[slot];
        var share = MathF.Max(0, (float)(Clock.GameTime - coin.LeavesAt) / k_flightSeconds);
        if (share >= 1 || !coin.Collector!.m_Instance.IsAlive())
        {
            coin.Collector = null;
            particle.Size = m_coinSystem.Settings.Size.Max;
            Park(ref particle);
            return;
        }
        var tank = coin.Collector.m_Instance.Position;
        var way = (coin.CollectedFrom - tank) with { Y = 0 };
        var goal = tank + Vector3.UnitY * k_tankHeight + way * MathF.Min(1, k_tankRadius / MathF.Max(way.Length(), 0.01f));
        // The coins fly side by side, and not all equally high.
        var arc = k_arc * (1 + 0.1f * MathF.Sin(slot));
        var side = slot % 2 == 0 ? -k_swerve : k_swerve;
        var swerve = Vectors.AlongGround(new Vector3(way.Z, 0, -way.X)) * (side * MathF.Sin(MathF.PI * share));
        // The coin leaves the fire of a wreck fast, so that most of the flying coins are visible.
        particle.Position = Vector3.Lerp(coin.CollectedFrom, goal, share * (1.2f - 0.2f * share))
            + Vector3.UnitY * (4 * arc * share * (1 - share)) + swerve;
        particle.Turn = k_facingTurn + k_wobble * MathF.Sin(MathF.Tau * share);
        particle.Size = m_coinSystem.Settings.Size.Max * (1 + MathF.Min(1, 4 * share)) * MathF.Min(1, 5 * (1 - share));
    }
}
