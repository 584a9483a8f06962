namespace Ironvale.Match.Objectives;

/// <summary>
/// An enemy that must be destroyed to end a stage, which is a part of a level. Its death counts whatever the cause was, because
/// the stage asks for all of these enemies.
/// </summary>
public sealed class StageTarget : Npc
{
    protected override bool Counts(uint pNetIDByEnemy) => true;
}
