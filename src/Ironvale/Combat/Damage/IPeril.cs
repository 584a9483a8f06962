namespace Ironvale.Combat.Damage;

/// <summary>A part of a map that destroys vehicles on its own. Players read its name when it does.</summary>
public interface IPeril
{
    /// <summary>The key of its name.</summary>
    string nameKey { get; }

    /// <summary>The key of the message to all players. Its argument is the name of the destroyed player.</summary>
    string killKey { get; }
}
