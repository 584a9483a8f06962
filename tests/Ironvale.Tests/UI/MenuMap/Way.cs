namespace Ironvale.Tests.UI.MenuMap;

/// <summary>A way from the main menu to another panel.</summary>
/// <param name="Presses">Names of what is pressed one after another, with " > " between.</param>
/// <param name="Panel">The name of the panel that the last press opens. A step back leads to where it was pressed.</param>
/// <param name="Prepare">What the player must have for it.</param>
public sealed record Way(string Presses, string Panel, Action? Prepare = null)
{
    public override string ToString() => Presses;
}
