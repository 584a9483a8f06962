namespace Ironvale.Match.Objectives;

/// <summary>Targets on which the mission may depend.</summary>
public class TargetNpcKillLimit : KillLimit<TargetNpc>;
