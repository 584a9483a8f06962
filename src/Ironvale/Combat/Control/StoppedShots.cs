using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;
using Ironvale.UI.Framework;

namespace Ironvale.Combat.Control;

/// <summary>
/// Tells the player if, for a while, all shots at enemies have burst on their way and reached no enemy. The player can't see that
/// well, because the camera looks from above.
/// </summary>
public sealed class StoppedShots
{
    /// <summary>
    /// k_For: seconds for which all shots must have been stopped before the message comes, unless the enemy is hidden behind
    /// something that doesn't break. k_Pause: seconds until it comes again
    /// if they still are. k_Forgotten: seconds without a stopped shot after which earlier ones don't count any more.
    /// </summary>
    private const double k_For = 1;
    private const double k_Pause = 10;
    private const double k_Forgotten = 4;

    /// <summary>Seconds for which the message is shown.</summary>
    private const float k_Shown = 2.5f;

    /// <summary>Metres before its target from which on a shot counts as stopped.</summary>
    private const float k_Short = 2;

    /// <summary>Metres by which a shot may pass below its target and still count as aimed well.</summary>
    private const float k_Low = 0.5f;

    private readonly Shooting m_Gun;

    /// <summary>The size in metres of the box around a burst in which the thing that stopped the shot is looked for.</summary>
    private const float k_Around = 0.8f;

    // The latest shot and its target, if it was meant for an enemy, and whether something hides the enemy.
    private (GunLaying.Shot Flight, Vector3 Target, bool IsHidden)? m_Shot;

    // The times of the first and the latest of the stopped shots, and of the message about them.
    private double? m_Since;
    private double m_Latest;
    private double m_ToldAt;

    public StoppedShots(PlayMove player, Shooting gun)
    {
        m_Gun = gun;
        gun.Aimed += (shot, place, unit) =>
        {
            if (player is { IsLocalPlayer: true, enableMoviment: true })
                OnAimed(shot, place, unit);
        };
        gun.Burst += OnBurst;
    }

    private static string Message => Strings.GetValue("Geral.ShotBlocked");

    /// <summary>Takes the message back, and counts anew from the next shot on.</summary>
    public void Forget()
    {
        m_Shot = null;
        m_Since = null;
        WindowsManager.TakeBack(Message);
    }

    private void OnAimed(GunLaying.Shot shot, Vector3? place, SceneObject? unit)
    {
        // A weakly charged shot may not fly as far as its target, even if nothing is in the way.
        if (place is { } target && unit is not null && m_Gun.laying.IsTarget(unit) && shot.HeightAt(target) > target.Y - k_Low)
            m_Shot = (shot, target, !m_Gun.lineOfFire.IsFree(unit));
        else
            Forget();
    }

    private void OnBurst(Explosion shell)
    {
        if (m_Shot is not { } shot)
            return;
        if (shot.Flight.DistanceTo(shot.Target) - shot.Flight.DistanceTo(shell.Position) < k_Short || shell.ReachesEnemyOf(m_Gun))
        {
            Forget();
            return;
        }
        if (m_Since is null || Clock.HasPassed(m_Latest, k_Forgotten))
        {
            m_Since = Clock.GameTime;
            m_ToldAt = double.NegativeInfinity;
        }
        m_Latest = Clock.GameTime;
        var isCertain = shot.IsHidden
            && !Probe.IsFree(shell.Position, new Vector3(k_Around), Quaternion.Identity, GameLayers.Scenery);
        if (!(isCertain || Clock.HasPassed(m_Since.Value, k_For)) || !Clock.HasPassed(m_ToldAt, k_Pause))
            return;
        m_ToldAt = Clock.GameTime;
        WindowsManager.TellNews(Message, k_Shown);
    }
}
