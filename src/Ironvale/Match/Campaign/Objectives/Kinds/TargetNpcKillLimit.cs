namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of units that have a <see cref="TargetNpc"/>.</summary>
public class TargetNpcKillLimit : KillLimit<TargetNpc>;
