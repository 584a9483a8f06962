namespace Ironvale.Match.Objectives;

/// <summary>The player has to hold out.</summary>
public sealed class TimedSuccess : TimedObjective
{
    protected override void OnTimeOver() => Achieved();
}
