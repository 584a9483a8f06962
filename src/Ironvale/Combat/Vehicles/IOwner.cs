namespace Ironvale.Combat.Vehicles;

/// <summary>An object that can belong to a vehicle or another unit, such as a turret to a player's tank.</summary>
public interface IOwner
{
    /// <summary>The vehicle or unit that owns the object, or null.</summary>
    SceneObject? owner { get; }

    /// <summary>Gives the object to an owner, or to none with null.</summary>
    void SetLeader(SceneObject? leader);
}
