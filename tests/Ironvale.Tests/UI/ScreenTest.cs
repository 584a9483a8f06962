using Ironvale.Combat.Control;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Panels;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

/// <summary>
/// The base of tests of the game's panels, which can use a mouse, keys and a pad as a player does. Each test starts in the main
/// menu.
/// </summary>
public abstract class ScreenTest : GameTest
{
    /// <param name="isNewcomer">
    /// True for a player without any progress. Otherwise the player has finished the menu tutorial, owns a vehicle and has spent
    /// all coins.
    /// </param>
    protected ScreenTest(bool isNewcomer = false)
    {
        Window.Resize(1280, 720);
        PlaceServices();
        if (!isNewcomer)
        {
            var player = PlayerDataManager.Instance!;
            StarterKit.GiveTo(player);
            player.RemoveCurrency(player.Currency, "test", "spent", pAutoSave: false);
        }
        Windows = Screens.Place();
        Windows.StartWindowsManager();
        GameLoop.StepFor(1.6);
    }

    protected WindowsManager Windows { get; }

    protected InputDevice Pad { get; } = new("Pad");

    protected string CurrentPanel => Windows.currentPanel?.Object.Name ?? "none";

    /// <summary>Places the managers that all tests of panels need.</summary>
    protected static void PlaceServices()
    {
        var services = new SceneObject("Services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        services.Add<MyInputManager>();
        Strings.Init();
    }

    /// <summary>Starts the program again with the saved files and without its panels.</summary>
    protected static void Restart()
    {
        GameWorld.Begin(seed: 1, date: Clock.UtcNow);
        PlaceServices();
    }

    public override void Dispose()
    {
        Window.Resize(1280, 720);
        base.Dispose();
    }

    /// <summary>Adds a hidden panel that contains only two buttons, side by side.</summary>
    protected UiRect AddPanel(string name, PanelTraits traits = PanelTraits.None)
    {
        var panel = Windows.Object.Children[0].Require<UiRect>().Add(name);
        panel.Object.Add<UIPanelTraits>().Traits = traits;
        foreach (var (button, x) in (ReadOnlySpan<(string, int)>)[("left", 0), ("right", 200)])
            panel.AddButton($"{name} {button}", "", Theme.SteelButton).Rect.At(Align.Centre, x, 0, 100, 50);
        panel.Object.Active = false;
        return panel;
    }

    /// <summary>
    /// Clicks the middle of the visible control with that name. If something lies over the control, that gets the click instead.
    /// </summary>
    protected void Click(string button)
    {
        GameLoop.Step();
        Click(FindShown(button).ScreenArea.Centre);
    }

    protected static void Click(Vector2 at)
    {
        InputFeed.Click(at);
        GameLoop.StepFor(0.1);
    }

    protected static void Tap(Key key)
    {
        InputFeed.Tap(key);
        GameLoop.StepFor(0.1);
    }

    protected void Tap(PadControl control)
    {
        InputFeed.Tap(Pad, control);
        GameLoop.StepFor(0.1);
    }

    protected UiRect FindShown(string name) =>
        Windows.Object.GetAllInTree<UiRect>().LastOrDefault(rect => rect.Object.Name == name)
            ?? throw new InvalidOperationException($"No \"{name}\" is shown on panel {CurrentPanel}.");
}
