using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Runs away from an object.</summary>
public sealed class KvoFlee : Flee;
