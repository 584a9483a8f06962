namespace Ironvale.Combat.Control;

/// <summary>How a vehicle is driven on this device. Vehicles of others count as bots here.</summary>
public enum ActiveInputMethod { bot, Joystick, Touch, Any }
