using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>The same with a helicopter that waits, if there is one, whatever is to be sent.</summary>
public sealed class GoVehicleTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindHeliTransport();
}
