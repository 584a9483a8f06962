namespace Ironvale.Tests.UI.MenuMap;

/// <summary>A way from the main menu to another panel.</summary>
/// <param name="Presses">The names of the buttons that are pressed one after another, with " > " between.</param>
/// <param name="Panel">The name of the panel to which the presses lead. A step back leads to the panel before it.</param>
/// <param name="Prepare">Changes the player's data so that this way exists.</param>
public sealed record Way(string Presses, string Panel, Action? Prepare = null)
{
    public override string ToString() => Presses;
}
