using Ironvale.Engine.BehaviourTrees;
using Ironvale.Net;

namespace Ironvale.Combat.Ai;

/// <summary>Removes the unit from the match.</summary>
public sealed class RemoveNetInts : TreeTask
{
    protected override void OnEnd() => Util.RemoveNetworkInstance(Object, pDestroy: false);
}
