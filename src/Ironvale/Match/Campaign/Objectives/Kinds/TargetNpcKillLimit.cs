namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of targets: units with a <see cref="TargetNpc"/> component.</summary>
public class TargetNpcKillLimit : KillLimit<TargetNpc>;
