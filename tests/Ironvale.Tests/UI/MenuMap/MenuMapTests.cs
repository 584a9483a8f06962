using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI.MenuMap;

/// <summary>
/// Goes from the main menu to other panels and back: with the mouse, with keys alone and with a pad alone. Each group of panels
/// has its table in a file of its own beside this one.
/// </summary>
public partial class MenuMapTests : ScreenTest
{
    private const int MostSteps = 30;

    public enum Device { Mouse, Keys, Pad }

    public static TheoryData<string, Device> All
    {
        get
        {
            var all = new TheoryData<string, Device>();
            foreach (var way in AllWays())
            {
                foreach (var device in Enum.GetValues<Device>())
                    all.Add(way.Presses, device);
            }
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(All))]
    public void The_player_gets_from_the_main_menu_to_a_panel_and_back(string presses, Device device)
    {
        var way = AllWays().Single(way => way.Presses == presses);
        way.Prepare?.Invoke();
        if (device == Device.Pad)
            InputFeed.Attach(Pad);
        var before = "";
        foreach (var name in way.Presses.Split(" > "))
        {
            // Using an item in the garage can already open the panel. Then the buttons after it aren't pressed.
            if (CurrentPanel == way.Panel)
                break;
            before = CurrentPanel;
            Press(name, device);
            GameLoop.StepFor(0.8);
        }
        Assert.Equal(way.Panel, CurrentPanel);
        if (device != Device.Mouse)
            Assert.True(IsInPanel(Focus.Current), $"Nothing has the focus on {CurrentPanel}.");
        GoBack(device);
        GameLoop.StepFor(0.5);
        Assert.Equal(before, CurrentPanel);
        Assert.False(GameLoop.IsQuitting);
        Assert.Empty(Complaints);
    }

    private static IEnumerable<Way> AllWays() => [.. vehicles, .. together, .. rewards, .. options];

    private void Press(string name, Device device)
    {
        if (device == Device.Mouse)
        {
            // A first click on an item only chooses it.
            var isItem = FindShown(name).Object.Get<UICelUpgInventory>() is not null;
            Click(name);
            if (isItem)
                Click(name);
            return;
        }
        MoveFocusTo(name, device);
        if (device == Device.Keys)
            Tap(Key.Enter);
        else
            Tap(PadControl.Action1);
    }

    /// <summary>
    /// Moves the focus to a control step by step. Each step goes in the direction in which the control is farther away, or in the
    /// other one if that doesn't move the focus. Coming back to a control, it tries the other direction first.
    /// </summary>
    private void MoveFocusTo(string name, Device device)
    {
        Step(Direction.Down, device); // If no focus is visible yet, this press only makes it visible.
        GameLoop.StepFor(0.5);
        var tried = new HashSet<SceneObject>();
        for (var i = 0; i < MostSteps && Focus.Current?.Name != name; i++)
        {
            var target = FindShown(name);
            var from = Focus.Current!;
            var left = target.ScreenArea.Centre - from.Require<UiRect>().ScreenArea.Centre;
            var sideways = left.X > 0 ? Direction.Right : Direction.Left;
            var upDown = left.Y > 0 ? Direction.Up : Direction.Down;
            // A target straight above or below needs no step aside.
            var here = from.Require<UiRect>().ScreenArea;
            var isInLine = target.ScreenArea.X < here.MaxX && here.X < target.ScreenArea.MaxX;
            var isWide = !isInLine && MathF.Abs(left.X) > MathF.Abs(left.Y);
            var (first, second) = isWide ? (sideways, upDown) : (upDown, sideways);
            if (!tried.Add(from))
            {
                tried.Remove(from);
                (first, second) = (second, first);
            }
            Step(first, device);
            if (Focus.Current == from)
                Step(second, device);
        }
        Assert.True(
            Focus.Current?.Name == name, $"{device} can't reach {name} on {CurrentPanel}, only {Focus.Current?.Name}.");
    }

    private void Step(Direction direction, Device device)
    {
        if (device == Device.Keys)
            Tap(direction switch
            {
                Direction.Up => Key.Up,
                Direction.Down => Key.Down,
                Direction.Left => Key.Left,
                _ => Key.Right,
            });
        else
            Tap(direction switch
            {
                Direction.Up => PadControl.DPadUp,
                Direction.Down => PadControl.DPadDown,
                Direction.Left => PadControl.DPadLeft,
                _ => PadControl.DPadRight,
            });
    }

    private void GoBack(Device device)
    {
        if (device == Device.Keys)
            Tap(Key.Escape);
        else if (device == Device.Pad)
            Tap(PadControl.Action2);
        else if (Windows.currentPanel!.Object.GetInTree<UICloseWindowsOnClick>() is not null)
            Click(new Vector2(20, 300)); // a place beside the dialog
        else
            Click(Windows.currentPanel == Windows.m_BayConfirmPanel ? "Cancel"
                : Windows.currentPanel == Windows.m_ConfirmPanel ? "No"
                : "Back");
    }

    private bool IsInPanel(SceneObject? focused)
    {
        for (var o = focused; o is not null; o = o.Parent)
        {
            if (o == Windows.currentPanel?.Object)
                return focused!.ActiveInTree;
        }
        return false;
    }
}
