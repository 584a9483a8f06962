using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Items;

/// <summary>Tells the behaviour tree how far the unit can see.</summary>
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
