namespace Ironvale.Match.Objectives;

/// <summary>The player has to win the level in time. The objective counts as achieved until the time is over.</summary>
public sealed class TimedFailure : TimedObjective
{
    public override string currentSummary => TimeLeft > 0 ? base.currentSummary : Strings.GetValue("TimedFailure.Over");

    public override bool Forbids => true;

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        TrySetNewlyUnlocked();
    }

    protected override void OnTimeOver() => Failed();
}
