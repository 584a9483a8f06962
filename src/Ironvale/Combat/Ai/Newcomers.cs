using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Bots, soldiers and guns overlook whoever has just come to the battle, or back to it, until he has seen where he is. Once he
/// fires they see him.
/// </summary>
internal static class Newcomers
{
    private const float k_SecondsToLookAround = 3;

    public static bool IsOne(SceneObject entity) =>
        GameManager.FindTankByInstance(entity) is { } tank
        && !Clock.HasPassed(tank.CameAt, k_SecondsToLookAround)
        && !(tank.m_Shooting?.FiredAt >= tank.CameAt);
}
