using Ironvale.Engine.BehaviourTrees;
using Ironvale.Net;

namespace Ironvale.Combat.Ai;

/// <summary>Takes the unit out of the match.</summary>
public sealed class RemoveNetInts : TreeTask
{
    protected override void OnEnd() => Util.RemoveNetworkInstance(Object, pDestroy: false);
}
