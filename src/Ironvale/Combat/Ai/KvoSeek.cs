using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Goes to an object or a place.</summary>
public class KvoSeek : Seek;
