using System.Numerics;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>Tells whether a tank can still take part in a battle from where it is.</summary>
internal static class Contact
{
    // A tank within this many metres of the end of a path stands on it. Paths keep a distance from walls.
    private const float Beside = 4;
    private const float Above = 2;

    private static readonly NavigationPath Path = new();

    /// <summary>
    /// Whether an enemy can reach a tank, or be reached by it. Either can drive to the other one, or the gun of one of them hits
    /// the other one from where it is.
    /// </summary>
    public static bool IsPossible(TankManager tank)
    {
        var hasEnemies = false;
        foreach (var other in GameManager.s_Tanks)
        {
            if (other == tank || !other.IsAlive || !GameManager.AreEnemies(other.m_Instance, tank.m_Instance))
                continue;
            hasEnemies = true;
            if (Hits(tank, other) || Hits(other, tank) || Reaches(other, tank))
                return true;
        }
        return !hasEnemies;
    }

    private static bool Hits(TankManager tank, TankManager other)
    {
        var gun = tank.m_Shooting!;
        return gun.TargetInRange(other.m_Instance.Position, out _) && gun.lineOfFire.IsFree(other.m_Instance);
    }

    private static bool Reaches(TankManager tank, TankManager other)
    {
        var (from, to) = (tank.m_Instance.Position, other.m_Instance.Position);
        NavigationMesh.Current.FindPath(from, to, Path, radius: 2);
        return Path.Status == PathStatus.Complete && IsAt(Path.Corners[0], from) && IsAt(Path.Corners[^1], to);
    }

    private static bool IsAt(Vector3 end, Vector3 place) =>
        MathF.Abs(end.Y - place.Y) < Above && Vector3.Distance(end, place) < Beside;
}
