namespace Ironvale.Combat.Control;

/// <summary>Tells that a player's gamepad is gone.</summary>
public sealed record PlayerJoystickLost(string jostickName, int numPlayer);
