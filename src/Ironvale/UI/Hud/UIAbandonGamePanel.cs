using Ironvale.Engine.Input;

namespace Ironvale.UI.Hud;

/// <summary>Asks a player in a match whether to leave it.</summary>
public sealed class UIAbandonGamePanel : Component
{
    /// <summary>Who opened the panel; that player's tank stands still meanwhile. Null while it is closed.</summary>
    [NotAuthored] public InputDevice? playerInputDevice { get; set; }
}
