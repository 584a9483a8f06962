namespace Ironvale.Match;

/// <summary>
/// Protects tanks that have just entered the battle or returned to it: bots, soldiers and guns ignore them for some seconds. The
/// protection ends early when the tank fires.
/// </summary>
internal static class SpawnProtection
{
    private const float k_SecondsToLookAround = 3;

    public static bool Covers(SceneObject entity) =>
        GameManager.FindTankByInstance(entity) is { } tank
        && !Clock.HasPassed(tank.CameAt, k_SecondsToLookAround)
        && !(tank.m_Shooting?.FiredAt >= tank.CameAt);
}
