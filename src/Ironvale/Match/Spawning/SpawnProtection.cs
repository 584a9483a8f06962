namespace Ironvale.Match;

/// <summary>
/// Spares newcomers: bots, soldiers and guns overlook a player who has just come to the battle, or back to it, until he has seen
/// where he is. Once he fires they see him.
/// </summary>
internal static class SpawnProtection
{
    private const float k_SecondsToLookAround = 3;

    public static bool Covers(SceneObject entity) =>
        GameManager.FindTankByInstance(entity) is { } tank
        && !Clock.HasPassed(tank.CameAt, k_SecondsToLookAround)
        && !(tank.m_Shooting?.FiredAt >= tank.CameAt);
}
