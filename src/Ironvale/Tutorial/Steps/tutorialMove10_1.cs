using Ironvale.Engine.Input;

namespace Ironvale.Tutorial;

/// <summary>Speaks of what a television's remote can't do, and leaves its user in peace.</summary>
public sealed class tutorialMove10_1 : TutorialMoveBase
{
    /// <summary>Whether the player has nothing but directions and a button.</summary>
    public static bool HasOnlyRemote =>
        Own?.m_PlayMove?.playerInput?.PlayerActions is { ActiveDevice.Class: DeviceClass.Remote }
            && !KvSystemInfo.IsTouchSuported();

    protected override void OnEnabled()
    {
        if (HasOnlyRemote)
            tutorialManager.Next();
    }
}
