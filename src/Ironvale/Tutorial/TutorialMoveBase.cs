using Ironvale.Combat.Items;
using Ironvale.Match;

namespace Ironvale.Tutorial;

/// <summary>
/// The base of the tasks in a tutorial. The component is on the object of its step, and ends the step when the player has done
/// the task.
/// </summary>
public abstract class TutorialMoveBase : Component
{
    /// <summary>The seconds between two checks of what the player does.</summary>
    protected const double k_interval = 0.2;

    private const double k_refillInterval = 0.5;

    public TutorialManager tutorialManager { get; private set; } = null!;

    /// <summary>The player's tank, which is the first one of the match.</summary>
    protected static TankManager? Own => GameManager.s_Tanks.FirstOrDefault();

    /// <summary>The enemy that the training has placed.</summary>
    protected static TankManager? Enemy => GameManager.s_Tanks.ElementAtOrDefault(1);

    protected override void OnCreated() => tutorialManager = Object.Require<UITutorial>().tutorialManager;

    /// <summary>Ends the step a number of seconds after a condition is fulfilled.</summary>
    protected void NextWhen(Func<bool> isDone, double after = 0) => StartRoutine(Watch(isDone, after));

    /// <summary>Tells the player that the task is done, and ends the step a number of seconds later.</summary>
    protected void NextAfter(double seconds)
    {
        Object.GetInTree<LessonPraise>()?.Show();
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(seconds), tutorialManager.Next));
    }

    /// <summary>Refills a kind of equipment during the step, after the player has placed the last piece.</summary>
    protected void KeepStocked(ArtefactType kind) => StartRoutine(Refill(kind));

    private static IEnumerator<Wait?> Refill(ArtefactType kind)
    {
        var interval = Wait.Seconds(k_refillInterval);
        while (true)
        {
            yield return interval;
            if (Own?.m_PlayMove?.secondaryWeapon is { } weapons && weapons.GetByTypeSecondaryWeapons(kind).Count == 0)
                weapons.RestoreCountSecondaryWeapons(kind);
        }
    }

    private IEnumerator<Wait?> Watch(Func<bool> isDone, double after)
    {
        var interval = Wait.Seconds(k_interval);
        do
            yield return interval;
        while (!isDone());
        if (after > 0)
            NextAfter(after);
        else
            tutorialManager.Next();
    }
}
