using Ironvale.Engine.Input;

namespace Ironvale.Tutorial;

/// <summary>Skips its step for players with a television's remote, which has only directions and one button.</summary>
public sealed class tutorialMove10_1 : TutorialMoveBase
{
    protected override void OnEnabled()
    {
        if (Own?.m_PlayMove?.playerInput?.PlayerActions is { ActiveDevice.Class: DeviceClass.Remote }
            && !KvSystemInfo.IsTouchSuported())
            tutorialManager.Next();
    }
}
