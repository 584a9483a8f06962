using Ironvale.Engine.Input;

namespace Ironvale.Tutorial;

/// <summary>Introduces functions that a television's remote doesn't have. The step is skipped for players who use one.</summary>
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
