using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Moves the unit to an object or a place.</summary>
public class KvoSeek : Seek;
