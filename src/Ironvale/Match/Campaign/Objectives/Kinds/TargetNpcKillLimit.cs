namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of targets that can be important for the mission.</summary>
public class TargetNpcKillLimit : KillLimit<TargetNpc>;
