namespace Ironvale.Combat.Control;

/// <summary>
/// How a vehicle is driven on this machine. Any stands for a player who has no input device of their own and can use every one.
/// Vehicles of players on other machines count as bots.
/// </summary>
public enum ActiveInputMethod { bot, Joystick, Touch, Any }
