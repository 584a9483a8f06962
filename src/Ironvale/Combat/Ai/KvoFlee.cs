using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Makes a unit run away from an object.</summary>
public sealed class KvoFlee : Flee;
