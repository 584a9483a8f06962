namespace Ironvale.Combat.Vehicles;

/// <summary>The speeds of a moving unit. The add-on is a share of the base values; 0.2 adds a fifth.</summary>
public interface ISpeed
{
    /// <summary>The present velocity in metres per second.</summary>
    Vector3 currentSpeed { get; }

    float addOnSpeed { get; set; }

    /// <summary>The driving, walking or flying speed in metres per second.</summary>
    float speed { get; set; }

    /// <summary>The turning speed in degrees per second.</summary>
    float turnSpeed { get; set; }

    /// <summary>The turning speed of the turret in degrees per second.</summary>
    float turretSpeed { get; set; }
}
