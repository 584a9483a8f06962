using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>
/// Sends a transport that brings soldiers to where the tanks fight. Despite its name, the class looks for a waiting helicopter.
/// If there is none, it creates a transport from the template <see cref="GoTransport.PrefabVehicle"/>.
/// A fixed name that nothing uses.
/// </summary>
public sealed class GoVehicleTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindHeliTransport();
}
