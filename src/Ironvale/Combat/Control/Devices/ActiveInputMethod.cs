namespace Ironvale.Combat.Control;

/// <summary>
/// How a vehicle is driven on this device. Any stands for a player who has no device of their own and can use every one. Vehicles
/// of other devices' players count as bots.
/// </summary>
public enum ActiveInputMethod { bot, Joystick, Touch, Any }
