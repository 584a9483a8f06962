using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>
/// An arrow on the ground beside its owner's tank. It points to the nearest enemy among the tanks of players and bots, if that
/// enemy is off the screen. It only exists on the owner's device.
/// </summary>
public sealed class EnemyFinder : Component, IOwner
{
    /// <summary>Metres from the middle of the tank to the arrow.</summary>
    private const float k_Distance = 4.6f;

    private const float k_DegreesPerSecond = 360;

    private GroundMark m_needle = null!;
    private float m_heading;

    public SceneObject? owner { get; private set; }

    public void SetLeader(SceneObject? leader) => owner = leader;

    protected override void OnCreated() => m_needle = Object.Require<GroundMark>();

    protected override void OnLateFrame()
    {
        m_needle.Enabled = owner.Alive() is { } tank && tank.Get<HealthCustom>()?.IsDeath() == false
            && FindEnemy(tank) is { } enemy && PointAt(tank, enemy);
    }

    private bool PointAt(SceneObject tank, SceneObject enemy)
    {
        var way = enemy.Position - tank.Position;
        var wanted = MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees;
        var turn = MathF.IEEERemainder(wanted - m_heading, 360);
        var most = k_DegreesPerSecond * Clock.FrameTime;
        m_heading += Math.Clamp(turn, -most, most);
        var heading = Rotations.FromEuler(0, m_heading, 0);
        Object.SetPose(tank.Position + Vector3.Transform(new Vector3(0, 0, k_Distance), heading), heading);
        return true;
    }

    private static SceneObject? FindEnemy(SceneObject tank)
    {
        SceneObject? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var one in GameManager.s_Tanks)
        {
            if (one.m_Instance == tank || !one.IsAlive || !GameManager.AreEnemies(tank, one.m_Instance))
                continue;
            var distance = Vector3.DistanceSquared(one.m_Instance.Position, tank.Position);
            if (distance < least)
            {
                nearest = one.m_Instance;
                least = distance;
            }
        }
        return nearest is null || IsInPicture(nearest) ? null : nearest;
    }

    /// <summary>Whether an enemy's position is within the screen, even if something hides the enemy.</summary>
    public static bool IsInPicture(SceneObject enemy)
    {
        if (Camera.Main?.WorldToScreen(enemy.Position) is not { } at)
            return false;
        return at.X >= 0 && at.Y >= 0 && at.X <= Window.Width && at.Y <= Window.Height;
    }
}
