using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Items;

/// <summary>
/// Tells the behaviour tree that controls a drone or a rocket launcher how far it can see: the range of view of this kind of
/// equipment, increased by its owner's upgrades.
/// </summary>
public sealed class Lookout : Component, IRangeView
{
    public float RangeView
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    }

    public float addOnRangeView
    {
        get;
        set
        {
            field = value;
            Tell();
        }
    }

    private void Tell() =>
        Object.Get<BehaviourTree>()?.Offer(GameConsts.c_Behavior_ViewDistance, RangeView * (1 + addOnRangeView));
}
