namespace Ironvale.Combat.Vehicles;

/// <summary>How fast a mover can go. The add-on is a share of the base value, 0.2 being a fifth more.</summary>
public interface ISpeed
{
    /// <summary>Metres per second, as it really moves now.</summary>
    Vector3 currentSpeed { get; }

    float addOnSpeed { get; set; }

    /// <summary>Metres per second.</summary>
    float speed { get; set; }

    /// <summary>Degrees per second.</summary>
    float turnSpeed { get; set; }

    /// <summary>Degrees per second.</summary>
    float turretSpeed { get; set; }
}
