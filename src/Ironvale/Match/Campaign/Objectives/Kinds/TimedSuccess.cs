namespace Ironvale.Match.Objectives;

/// <summary>The player has to survive until the time is over.</summary>
public sealed class TimedSuccess : TimedObjective
{
    protected override void OnTimeOver() => Achieved();
}
