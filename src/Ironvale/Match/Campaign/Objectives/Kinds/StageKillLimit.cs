namespace Ironvale.Match.Objectives;

/// <summary>All targets of a stage have to be destroyed: the units with a <see cref="StageTarget"/> component.</summary>
public sealed class StageKillLimit : KillLimit<StageTarget>;
