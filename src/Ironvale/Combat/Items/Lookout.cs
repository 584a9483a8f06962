using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Items;

/// <summary>
/// Sets the range of view in its object's behaviour tree, by the kind of the equipment and its owner's upgrades.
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

    [NotAuthored]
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
