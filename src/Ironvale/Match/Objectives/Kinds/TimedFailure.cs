namespace Ironvale.Match.Objectives;

/// <summary>The level has to be won in time. It counts as achieved unless it isn't.</summary>
public sealed class TimedFailure : TimedObjective
{
    public override void OnRoundStart()
    {
        base.OnRoundStart();
        TrySetNewlyUnlocked();
    }

    protected override void OnTimeOver() => Failed();
}
