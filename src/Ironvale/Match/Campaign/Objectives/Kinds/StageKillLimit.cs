namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of targets of a stage: units with a <see cref="StageTarget"/> component.</summary>
public sealed class StageKillLimit : KillLimit<StageTarget>;
