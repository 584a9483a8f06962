using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>
/// Sends a transport that brings soldiers to where the tanks fight. Despite the name of the class, that is a truck that has
/// nothing to do or, if there is none, a new vehicle from <see cref="GoTransport.PrefabVehicle"/>.
/// A fixed name that nothing uses.
/// </summary>
public sealed class GoHeliTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindLandTransport();
}
