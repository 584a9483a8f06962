using Ironvale.Engine.BehaviourTrees.Movement;

namespace Ironvale.Combat.Ai;

/// <summary>Moves the unit from waypoint to waypoint. Fails without waypoints.</summary>
public sealed class KvoPatrol : Patrol;
