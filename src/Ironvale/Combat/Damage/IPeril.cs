namespace Ironvale.Combat.Damage;

/// <summary>A dangerous part of a map, such as a train, that can destroy vehicles. Players are then told its name.</summary>
public interface IPeril
{
    /// <summary>The key of the text with its name.</summary>
    string nameKey { get; }

    /// <summary>
    /// The key of the text that tells all players of the kill. Its argument is the name of the destroyed player.
    /// </summary>
    string killKey { get; }
}
