namespace Ironvale.Combat.Vehicles;

/// <summary>Something that belongs to a player, who gets the credit for what it does.</summary>
public interface IOwner
{
    /// <summary>The player's vehicle, or null.</summary>
    SceneObject? owner { get; }

    /// <summary>Gives it to a player, by that player's vehicle, or releases it with null.</summary>
    void SetLeader(SceneObject? leader);
}
