namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A parent that runs its children in order, and can test conditions again while a later child runs.</summary>
internal abstract class WatchingTask : ParentTask
{
    /// <summary>
    /// Seconds of game time after which the conditions are tested again while a later child runs: 0 for every frame, null for
    /// never.
    /// </summary>
    public float? Watch;

    private double lastTest;

    private protected int Current { get; set; }

    protected internal override void OnStart()
    {
        Current = 0;
        lastTest = Clock.GameTime;
    }

    private protected bool IsTestDue()
    {
        if (Watch is not { } seconds || Current == 0 || !Clock.HasPassed(lastTest, seconds))
            return false;
        lastTest = Clock.GameTime;
        return true;
    }
}
