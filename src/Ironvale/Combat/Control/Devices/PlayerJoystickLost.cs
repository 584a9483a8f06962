namespace Ironvale.Combat.Control;

/// <summary>The event that a player's gamepad was detached.</summary>
public sealed record PlayerJoystickLost(string jostickName, int numPlayer);
