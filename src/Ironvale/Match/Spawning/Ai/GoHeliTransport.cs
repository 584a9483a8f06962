using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>
/// Sends a transport that brings soldiers to where the tanks fight. Despite its name, the class looks for a waiting truck. If
/// there is none, it creates a new transport from the template. Nothing in the game uses it yet.
/// </summary>
public sealed class GoHeliTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindLandTransport();
}
