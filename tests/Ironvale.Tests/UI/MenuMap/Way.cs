namespace Ironvale.Tests.UI.MenuMap;

/// <summary>A way from the main menu to another panel.</summary>
/// <param name="Presses">The names of the buttons that are pressed one after another, with " > " between.</param>
/// <param name="Panel">The name of the panel that the last press opens. A step back leads to the panel before it.</param>
/// <param name="Prepare">Gives the player what this way needs.</param>
public sealed record Way(string Presses, string Panel, Action? Prepare = null)
{
    public override string ToString() => Presses;
}
