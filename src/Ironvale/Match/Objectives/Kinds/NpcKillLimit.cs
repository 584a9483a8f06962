namespace Ironvale.Match.Objectives;

/// <summary>Targets of any kind.</summary>
public sealed class NpcKillLimit : KillLimit<Npc>;
