namespace Ironvale.Tutorial;

/// <summary>Tap an enemy, and the gun follows him. Only fingers do that.</summary>
public sealed class tutorialMove12 : TutorialMoveBase
{
    private const double k_delay = 3;

    protected override void OnEnabled()
    {
        if (!KvSystemInfo.IsTouchSuported())
        {
            tutorialManager.Next();
            return;
        }
        Own?.m_PlayMove?.enableAutoFire = true;
        NextWhen(static () => Own?.autoFire is { seekTarget: true }, k_delay);
    }
}
