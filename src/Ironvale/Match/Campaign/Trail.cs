namespace Ironvale.Match.Rules;

/// <summary>
/// Remembers where the player's tank has stood in a level. A destroyed tank returns to the newest of these places that no enemy
/// threatens any more.
/// </summary>
internal sealed class Trail
{
    /// <summary>The least danger, as <see cref="Ambush.PerilAt"/> rates it, that counts as a threat.</summary>
    private const float k_Threat = 0.5f;

    private readonly List<(Vector3 Place, Quaternion Rotation)> m_poses = [];
    private double m_rememberedAt = double.NegativeInfinity;

    public void Clear() => m_poses.Clear();

    /// <summary>Remembers the tank's place once a second. Nobody should return in a gorge, so those places don't count.</summary>
    public void Follow(TankManager tank)
    {
        if (!tank.IsAlive || !Clock.HasPassed(m_rememberedAt, 1) || FirmGround.IsLow(tank.m_Instance.Position))
            return;
        m_rememberedAt = Clock.GameTime;
        m_poses.Add((tank.m_Instance.Position, tank.m_Instance.Rotation));
    }

    /// <summary>
    /// Moves the tank to the newest place that is free, unthreatened and still firm, or else to the oldest, the level's start.
    /// </summary>
    public void Return(TankManager tank)
    {
        if (m_poses.Count == 0)
            return;
        var index = m_poses.FindLastIndex(pose => IsSafe(pose.Place, tank.m_Instance));
        var (place, rotation) = m_poses[Math.Max(index, 0)];
        tank.MoveTo(place, rotation);
    }

    private static bool IsSafe(Vector3 place, SceneObject tank) => FirmGround.Bears(place) && !FirmGround.HasVehicle(place, tank)
        && Ambush.PerilAt(place, other => GameManager.AreEnemies(tank, other)) < k_Threat;
}
