using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Goes from waypoint to waypoint. Fails without any.</summary>
public sealed class KvoPatrol : Patrol;
