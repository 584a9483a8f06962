using Ironvale.Match;

namespace Ironvale.Tutorial;

/// <summary>
/// What a step of the training asks for. It sits on the step's object and ends it when the player has done that.
/// </summary>
public abstract class TutorialMoveBase : Component
{
    /// <summary>Seconds between two looks at what the player does.</summary>
    protected const double k_interval = 0.2;

    public TutorialManager tutorialManager { get; private set; } = null!;

    /// <summary>The player's tank, which is the first of the match.</summary>
    protected static TankManager? Own => GameManager.s_Tanks.FirstOrDefault();

    /// <summary>The one that the training has placed.</summary>
    protected static TankManager? Enemy => GameManager.s_Tanks.ElementAtOrDefault(1);

    protected override void OnCreated() => tutorialManager = Object.Require<UITutorial>().tutorialManager;

    /// <summary>Ends the step as soon as that is so, perhaps some seconds later.</summary>
    protected void NextWhen(Func<bool> isDone, double after = 0) => StartRoutine(Watch(isDone, after));

    private IEnumerator<Wait?> Watch(Func<bool> isDone, double after)
    {
        var interval = Wait.Seconds(k_interval);
        do
            yield return interval;
        while (!isDone());
        if (after > 0)
            yield return Wait.Seconds(after);
        tutorialManager.Next();
    }
}
