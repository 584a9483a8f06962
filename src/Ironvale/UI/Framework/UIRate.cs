namespace Ironvale.UI.Framework;

/// <summary>Asks players who have played for a while to rate the game.</summary>
public sealed class UIRate : Component
{
    /// <summary>Called when the player goes back instead of answering.</summary>
    public void OnClickBack() { }
}
