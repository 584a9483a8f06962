namespace Ironvale.UI.Hud;

/// <summary>Whose side a unit is on, as a player sees it.</summary>
public enum Side
{
    /// <summary>
    /// The unit fights for nobody: a reveller, a gun that nobody mans, or any unit while there is no player to compare it with.
    /// </summary>
    None,

    /// <summary>It is the player's tank or belongs to it.</summary>
    Own,

    Friend,
    Enemy,
}
