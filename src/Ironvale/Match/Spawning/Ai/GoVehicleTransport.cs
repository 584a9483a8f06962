using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>
/// Sends a transport that brings soldiers to where the tanks fight. Despite the name of the class, it is a waiting helicopter if
/// there is one, or else a new transport made from the template. Nothing in the game uses it yet.
/// </summary>
public sealed class GoVehicleTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindHeliTransport();
}
