namespace Ironvale.Combat.Damage;

/// <summary>A part of a map that destroys vehicles on its own. Players read its name when it does.</summary>
public interface IPeril
{
    /// <summary>The key of the text with its name.</summary>
    string nameKey { get; }

    /// <summary>
    /// The key of the text that tells all players of the kill. Its argument is the name of the destroyed player.
    /// </summary>
    string killKey { get; }
}
