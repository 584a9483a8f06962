namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy a number of targets of any kind.</summary>
public sealed class NpcKillLimit : KillLimit<Npc>;
