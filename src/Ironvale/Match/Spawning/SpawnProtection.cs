namespace Ironvale.Match;

/// <summary>
/// Protects tanks that have just entered the battle or returned to it: bots, soldiers and guns ignore them for some seconds. The
/// protection ends early when the tank fires. In a level it lasts longer for a player who reads the tasks and touches no control.
/// </summary>
internal static class SpawnProtection
{
    private const float k_SecondsToLookAround = 3;
    private const float k_SecondsToRead = 20;

    /// <summary>The first seconds in which controls don't count, because the player may still hold one from before.</summary>
    private const float k_Touched = 0.3f;

    public static bool Covers(SceneObject entity) =>
        GameManager.FindTankByInstance(entity) is { } tank
        && !Clock.HasPassed(tank.CameAt, Reads(tank) ? k_SecondsToRead : k_SecondsToLookAround)
        && !(tank.m_Shooting?.FiredAt >= tank.CameAt);

    private static bool Reads(TankManager tank) => tank.isHumanPlayer && GameSettings.Instance is { isSinglePlayer: true }
        && tank.m_PlayMove is { } control && control.lastInputState < tank.CameAt + k_Touched;
}
