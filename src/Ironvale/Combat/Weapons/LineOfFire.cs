using Ironvale.Combat.Shields;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Tests whether an obstacle would stop a gun's shots at an enemy. Behaviour trees use this before they choose an enemy and while
/// they fire. Players can fire anywhere.
/// </summary>
/// <param name="gun">The gun. It needn't be turned to the enemy.</param>
public sealed class LineOfFire(Shooting gun)
{
    /// <summary>
    /// Seconds for which a result is reused, since behaviour trees ask in every frame, and machine guns before each bullet.
    /// </summary>
    private const float k_Remembered = 0.2f;

    /// <summary>The length in metres of the straight parts in which the curve of a shot is tested.</summary>
    private const float k_Straight = 10;

    /// <summary>
    /// The length in metres of the parts in which the bend of a guided missile is tested, and the degrees between its direction
    /// and that of the enemy below which it counts as flying straight.
    /// </summary>
    private const float k_Bend = 2;
    private const float k_Aligned = 1;

    /// <summary>
    /// The radius in metres that must be free around the line. It is about that of a tank's shell, which hits the top of a rail
    /// that a thinner line would miss.
    /// </summary>
    private const float k_Girth = 0.15f;

    /// <summary>Metres below the upper edge of a hull or turret at which a shot still hits it.</summary>
    private const float k_BelowEdge = 0.2f;

    private static readonly List<Collider> s_Around = [];

    private SceneObject? m_Asked;
    private double m_AskedAt = double.NegativeInfinity;
    private bool m_IsFree;

    public bool IsFree(SceneObject enemy)
    {
        if (enemy == m_Asked && !Clock.HasPassed(m_AskedAt, k_Remembered))
            return m_IsFree;
        m_Asked = enemy;
        m_AskedAt = Clock.GameTime;
        return m_IsFree = Look(enemy);
    }

    /// <summary>
    /// Returns the place at which to aim if something low, such as the rim of a hill, would stop the shot that the gun fires now:
    /// the top of the enemy's hull or turret. Returns the same place if the shot reaches it, or if aiming higher doesn't help.
    /// </summary>
    /// <param name="enemy">The enemy, to whom the gun is turned.</param>
    /// <param name="place">Where the enemy's middle will be when the shot arrives.</param>
    public Vector3 OverObstacle(SceneObject enemy, Vector3 place)
    {
        if (gun.GetFireTransform() is not { } muzzle || Reaches(place))
            return place;
        foreach (var part in enemy.GetAllInTree<Collider>())
        {
            if (part.IsTrigger || part.Object.Get<shield>() is not null)
                continue;
            var rise = part.Bounds.Max.Y - k_BelowEdge - GunLaying.AimPointOf(enemy).Y;
            if (rise > 0 && Reaches(place + Vector3.UnitY * rise))
                return place + Vector3.UnitY * rise;
        }
        return place;

        bool Reaches(Vector3 to) => IsArcFree(gun.laying.Lay(muzzle, gun.currentLaunchForce, to), to, enemy);
    }

    private bool Look(SceneObject enemy)
    {
        // An empty launcher has no muzzle. The test is repeated when its next missile is loaded.
        if (gun.GetFireTransform() is not { } muzzle)
            return true;
        var place = GunLaying.AimPointOf(enemy);
        var shot = gun.laying.LayTurned(muzzle, gun.ForceFor(place), place);
        // An obstacle that the barrel reaches into or through isn't found from the muzzle, and neither is one around the whole
        // gun, such as a train that drives through it.
        if (IsStopped(gun.laying.Pivot.Position with { Y = shot.Start.Y }, shot.Start, enemy) || IsInside(shot.Start, enemy))
            return false;
        if (muzzle.Get<Trajectory>() is { m_trajectoryType: trajectoryType.TreekTarget } missile)
            return Reaches(missile, shot.Start, shot.Forward, shot.Force * gun.SpeedFactor, place, enemy);
        var underside = (enemy.GetInTree<Collider>()?.Bounds.Min.Y ?? place.Y) - shot.Start.Y;
        return gun.laying.CanBeRaisedTo(muzzle, shot.DistanceTo(place), shot.Force, underside) && IsArcFree(shot, place, enemy);
    }

    /// <summary>Whether no obstacle stops a shot that isn't guided on its way to a place.</summary>
    private bool IsArcFree(GunLaying.Shot shot, Vector3 place, SceneObject enemy)
    {
        var parts = (int)(shot.DistanceTo(place) / k_Straight) + 1;
        var from = shot.Start;
        for (var i = 1; i <= parts; i++)
        {
            var to = Vector3.Lerp(shot.Start, place, (float)i / parts);
            if (i < parts)
                to.Y = shot.HeightAt(to);
            if (IsStopped(from, to, enemy))
                return false;
            from = to;
        }
        return true;
    }

    /// <summary>
    /// Whether no obstacle stops a guided missile on its way to the enemy. The missile leaves in the direction of the barrel and
    /// needs some metres to turn.
    /// </summary>
    private bool Reaches(Trajectory missile, Vector3 start, Vector3 forward, float speed, Vector3 place, SceneObject enemy)
    {
        var from = start;
        var (position, rotation) = (start, Rotations.Look(forward));
        while (Rotations.Angle(Vector3.Transform(Vector3.UnitZ, rotation), place - position) > k_Aligned)
        {
            (position, rotation) = missile.FlyTowards(place, position, rotation, speed);
            // The missile has come as far as the enemy, but is still turning. The rest of its way is tested as a straight line.
            if (Vector3.Dot(place - position, place - start) <= 0)
                break;
            if (Vector3.Distance(from, position) < k_Bend)
                continue;
            if (IsStopped(from, position, enemy))
                return false;
            from = position;
        }
        return !IsStopped(from, position, enemy) && !IsStopped(position, place, enemy);
    }

    /// <summary>
    /// Whether an obstacle stops the shot between two points. The triggers around props that vehicles knock over count too,
    /// because shots explode there. Shields don't count, because a hit on a shield isn't wasted. Neither does what lies within
    /// the enemy's hull, such as the surface of the water in which the enemy stands, because the shot hits the hull first.
    /// </summary>
    private bool IsStopped(Vector3 from, Vector3 to, SceneObject enemy)
    {
        var way = to - from;
        return way.LengthSquared() > 1e-4f && Probe.Sphere(from, k_Girth, way, way.Length(), GameLayers.Obstacles, out var hit)
            && Stops(hit.Collider, enemy) && enemy.GetInTree<Collider>()?.Bounds.Contains(hit.Point) != true;
    }

    private bool IsInside(Vector3 muzzle, SceneObject enemy)
    {
        Probe.Overlap(muzzle, k_Girth, GameLayers.Obstacles, s_Around, triggers: false);
        return s_Around.Exists(one => Stops(one, enemy));
    }

    private bool Stops(Collider obstacle, SceneObject enemy) =>
        obstacle.Entity != enemy.Root && obstacle.Entity != gun.Object.Root && obstacle.Object.Get<shield>() is null;
}
