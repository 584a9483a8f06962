namespace Ironvale.Combat.Vehicles;

/// <summary>An object that can belong to a player, to whom its kills are credited.</summary>
public interface IOwner
{
    /// <summary>The vehicle of the player who owns the object, or null.</summary>
    SceneObject? owner { get; }

    /// <summary>Gives the object to a player, named by the player's vehicle, or to no player with null.</summary>
    void SetLeader(SceneObject? leader);
}
