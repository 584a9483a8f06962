using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>Like <see cref="GoTransport"/>, but uses a waiting helicopter if there is one, whatever the template is.</summary>
public sealed class GoVehicleTransport : GoTransport
{
    protected override BehaviourTree? LocateBerraviorTree() => FindHeliTransport();
}
