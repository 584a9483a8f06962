namespace Ironvale.Match.Objectives;

/// <summary>
/// A target of one stage, a part of the level, that doesn't count for the level's goal. Its death counts whatever the cause was,
/// because the stage asks for all of its targets.
/// </summary>
public sealed class StageTarget : Npc
{
    protected override bool Counts(uint pNetIDByEnemy) => true;
}
