using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>The shell around a safe. It notices explosions, and shows whether the safe is full.</summary>
internal sealed class SafeShell : Component, IAffectedExplosion
{
    /// <summary>Seconds until a safe that has burst is full again.</summary>
    private const float Filling = 30;

    private const string Advice = "Geral.ShootSafe";

    /// <summary>The distance in metres within which the player reads what to do with a full safe that can be shot at.</summary>
    private const float Near = 18;

    /// <summary>The height in metres at which one sees over a safe, but not over a house.</summary>
    private const float Sight = 2.5f;

    /// <summary>When the safe burst last; null while it is full.</summary>
    public double? BurstAt { get; private set; }

    private SceneObject Safe => Object.Parent!;

    /// <summary>Makes the safe burst if it is full.</summary>
    public void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius)
    {
        if (BurstAt is null)
            Safe.Parent!.Require<Safes>().Open(Safe);
    }

    public void Burst()
    {
        BurstAt = Clock.GameTime;
        Safe.Require<MeshRenderer>().Mesh = Safes.Empty;
        TankAdvice.Follow(Advice);
    }

    public void Refill()
    {
        BurstAt = null;
        Safe.Require<MeshRenderer>().Mesh = Safes.Full;
    }

    protected override void OnFrame()
    {
        if (BurstAt is { } at && Clock.HasPassed(at, Filling))
            Refill();
        if (BurstAt is null && GameManager.OwnTank is { IsAlive: true, m_Instance: { } tank }
            && Vector3.Distance(tank.Position, Position) < Near && !IsHiddenFrom(tank))
            OwnMoments.Advise(Advice, tank, Object);
    }

    private bool IsHiddenFrom(SceneObject tank) => Probe.IsBlocked(
        tank.Position + Vector3.UnitY * Sight, Position + Vector3.UnitY * Sight, GameLayers.Scenery);
}
