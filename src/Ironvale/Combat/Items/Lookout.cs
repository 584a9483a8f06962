using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Items;

/// <summary>Tells the tree beside it how far its equipment sees, by kind and by what the owner has bought.</summary>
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
