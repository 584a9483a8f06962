namespace Ironvale.Combat.Vehicles;

/// <summary>A car full of explosives that drives itself to its target.</summary>
public sealed class LandBombVehicle : LandVehicle, IRangeView
{
    public float addOnRangeView { get; set; }

    /// <summary>How far its tree looks, in metres.</summary>
    [NotAuthored]
    public float RangeView
    {
        get => behaviorTree?.Get<float>("ViewDistance") ?? 0;
        set => behaviorTree?.Set("ViewDistance", value);
    }
}
