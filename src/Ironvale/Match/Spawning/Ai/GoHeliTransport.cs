using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>The same with a truck that waits, if there is one, whatever is to be sent.</summary>
public sealed class GoHeliTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindLandTransport();
}
