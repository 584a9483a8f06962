using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>Like <see cref="GoTransport"/>, but uses a waiting truck if there is one, whatever the template is.</summary>
public sealed class GoHeliTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindLandTransport();
}
