using Ironvale.Engine.Input;

namespace Ironvale.Tutorial;

/// <summary>
/// Explains that the gun looks where the tank drives, before the player learns to turn the turret. The step is skipped for
/// players with a television's remote, which can't turn the turret.
/// </summary>
public sealed class tutorialMove10_1 : TutorialMoveBase
{
    /// <summary>Whether the player's device has only directions and one button.</summary>
    public static bool HasOnlyRemote =>
        Own?.m_PlayMove?.playerInput?.PlayerActions is { ActiveDevice.Class: DeviceClass.Remote }
            && !KvSystemInfo.IsTouchSuported();

    protected override void OnEnabled()
    {
        if (HasOnlyRemote)
            tutorialManager.Next();
    }
}
