namespace Ironvale.Match;

/// <summary>
/// Protects tanks that have just entered the battle or returned to it: bots, soldiers and guns ignore them for some seconds. The
/// protection ends early when the tank fires. At the beginning of a level it lasts longer, until the player has left the place
/// where the level begins, because new players first read the tasks.
/// </summary>
internal static class SpawnProtection
{
    private const float k_SecondsToLookAround = 3;
    private const float k_SecondsToRead = 20;

    public static bool Covers(SceneObject entity) =>
        GameManager.FindTankByInstance(entity) is { } tank
        && !Clock.HasPassed(tank.CameAt, IsAtStart(tank) ? k_SecondsToRead : k_SecondsToLookAround)
        && !(tank.m_Shooting?.FiredAt >= tank.CameAt);

    private static bool IsAtStart(TankManager tank) =>
        GameSettings.Instance is { isSinglePlayer: true } && tank is { deadCount: 0, IsAtSpawnPoint: true };
}
