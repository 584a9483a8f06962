namespace Ironvale.Combat.Control;

/// <summary>How a vehicle is driven on this device. Vehicles of other devices' players count as bots.</summary>
public enum ActiveInputMethod { bot, Joystick, Touch, Any }
