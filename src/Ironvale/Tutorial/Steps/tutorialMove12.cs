namespace Ironvale.Tutorial;

/// <summary>Asks the player to tap the enemy, so that the gun follows it. The step is skipped without a touch screen.</summary>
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
