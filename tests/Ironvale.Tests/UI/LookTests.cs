/*
 * Opens one panel, dialog and message after another and checks how each looks and what it leaves
 * behind. A single iterator supplies a name with an action to open and one to close, and both
 * tests walk through it. The first checks each entry at several window sizes for texts that don't
 * fit, widgets beyond the edge or on top of each other, and buttons without listeners. The second
 * visits all entries twice and compares what is still held. An entry must therefore close what it
 * opened, or the following ones start from the wrong place.
 */
using System.Reflection;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

public class LookTests : ScreenTest
{
    /// <summary>
    /// Covers three shapes of screen: 16:9 in two sizes, 4:3, and a very wide one of about 2.37:1.
    /// </summary>
    private static readonly (int, int)[] Screens = [(1280, 720), (2560, 1440), (1024, 768), (2560, 1080)];

    [Theory]
    [InlineData("en")]
    [InlineData("pt")]
    public void No_text_is_cut_off_no_button_lies_on_another_and_each_one_does_something(string language)
    {
        Texts.Choose(Texts.Find(language)!);
        // Without a time server it takes a minute until the garage tells when a worn vehicle will have recovered.
        GameLoop.StepFor(61);
        var player = PlayerDataManager.Instance!;
        // Wears the selected vehicle down, so that the garage has a recovery time to show.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 60);
        foreach (var (name, open, close) in Panels())
        {
            open();
            // The panel stays open while the window changes its size, so its layout has to follow
            // each change.
            foreach (var (width, height) in Screens)
            {
                Window.Resize(width, height);
                GameLoop.StepFor(0.3);
                Check($"{name} at {width} x {height}");
            }
            close();
        }
    }

    [Fact]
    public void Panels_that_open_again_listen_to_no_more_than_the_first_time()
    {
        Visit();
        // Counted after a first visit, because things that are created once and then kept are no
        // fault.
        var held = Leftovers.Count();
        Visit();
        // Except reports just what is new since the first visit. Something that has disappeared
        // doesn't fail the test.
        Assert.Empty(Leftovers.Count().Except(held));

        void Visit()
        {
            foreach (var (_, open, close) in Panels())
            {
                open();
                GameLoop.StepFor(0.1);
                close();
            }
            // Gives closing panels time to finish, so that their last remains aren't counted.
            GameLoop.StepFor(2);
        }
    }

    /// <summary>
    /// Entries are produced one at a time, and the texts inside the lambdas are looked up when an
    /// entry opens. The language must therefore be chosen before an entry is opened.
    /// </summary>
    private IEnumerable<(string, Action, Action)> Panels()
    {
        void Back() => Windows.GoBackWindow();
        yield return ("main menu", () => { }, () => { });
        foreach (var panel in (UiRect[])
        [
            Windows.m_ConfigPanel!,
            Windows.m_MoreCoinsPanel!,
            Windows.m_AdOfferPanel!,
            Windows.m_AdOfferBoxPanel!,
            Windows.m_UIBonusPanel!,
            Windows.m_PerfilPanel!,
            Windows.m_CPGPanel!,
            Windows.m_RatePanel!,
            Windows.m_ConfigJoyPanel!,
            Windows.m_ConfigAdvencedPanel!,
            Windows.m_ConfigAudioPanel!,
            Windows.m_UpgradePanel!,
            Windows.m_PlayPanel1!,
            Windows.m_PlayNetworkPanel!,
            Windows.m_PlayNetworkMsgPlayPanel!,
            Windows.m_PlayNetworkNewRoomPanel!,
            Windows.m_PlayNetworkServerListPanel!,
            Windows.m_PlayNetworkLobbyPlayerPanel!,
            Windows.m_HUDPanel!,
            Windows.m_AbandonGamePanel!,
        ])
            yield return (panel.Object.Name, () => Windows.ChangeTo(panel, saveHistory: true), Back);
        yield return ("rank up", () => Windows.ChangeToLevelUpPanel(12, 1200, 0, null), Back);
        // The panel needs a moment to open before its upgrade button can be used. Closing leads to
        // the main panel instead of one step back.
        yield return ("upgrades", () =>
        {
            Windows.ChangeTo(Windows.m_UpgradePanel, saveHistory: true);
            GameLoop.StepFor(0.2);
            Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().OnClickUpgrade();
        }, Windows.BackToMainPanel);
        yield return ("payment", () => Windows.ShowConfirmPay(
            Offer.OfRepair(PlayerDataManager.Instance!.SelectedTank) with { Price = 12000 }, null, null), Back);
        yield return ("use an item", () => Windows.ShowConfirmUsingItem(
            Strings.GetValue("UpgradePanel.ConfirmConsumableTitle"),
            Strings.GetValue("UpgradePanel.ConfirmConsumable", Strings.GetUpgradeText("BOOST_Feast6"), "01:00"),
            null, null, null), Back);
        yield return ("read me", () => Windows.ShowReadme("text"), Back);
        yield return ("message", () => Windows.ShowMessage(Strings.GetValue(
            "Geral.ErrorInitMatch", Strings.CheckConnectInternet)),
            () => Windows.CloseMessage(false));
        yield return ("question", () => Windows.ShowGenericQuestion(
            Strings.GetValue("UINewVersion.Title"), Strings.GetValue("UINewVersion.Text"),
            Strings.GetValue("UINewVersion.bbUpdate"), null, Strings.Cancel, null, Strings.GetValue("MainPanel.bb_quit"),
            null), () => Windows.CloseMessage(false));
        yield return ("wait", Windows.ShowWait, Windows.CloseWait);
        yield return ("countdown", () => Windows.ShowCount(10, Strings.GetValue("MultiPlayerMods.LastManStandingName"), false),
            () => Windows.CloseCountdown(false));
        // Tips are numbered from 1, so the last one is included.
        for (var i = 1; i <= Strings.CountTips(); i++)
        {
            // Declared inside the loop, so that both pairs of actions below keep the name of their
            // own tip.
            var tip = $"Geral.Tip{i}";
            yield return (tip, () =>
            {
                // Ten seconds outlast the checks: gliding in and four sizes at 0.3 seconds take
                // 2.7 seconds.
                WindowsManager.Toast(Strings.GetValue(tip), 10);
                // The message glides in from the edge.
                GameLoop.StepFor(1.5);
            }, () =>
            {
                Windows.ClearToasts();
                GameLoop.StepFor(1);
            });
            yield return ($"loading with {tip}", () =>
            {
                Windows.ShowSplashInProgress();
                // Sets the tip after the screen has opened, so that each tip is measured here and
                // not whichever one the screen shows.
                Windows.loadPanel!.Object.GetInTree<Ironvale.UI.Menus.TextTip>()!.m_tx_LoadMessage.Phrase = Phrase.Of(tip);
            }, () => Windows.ExitGameScene(null));
        }
    }

    /// <summary>
    /// Collects the labels and widgets under Windows and fails with the name of the entry and the
    /// size, because one test covers them all.
    /// </summary>
    private void Check(string where)
    {
        var screen = new Rect(0, 0, Window.Width, Window.Height);
        // Empty labels need no room, and texts in a scroll view may reach beyond the visible part.
        foreach (var label in Windows.Object.GetAllInTree<Label>().Where(static label =>
            label.Text.Length > 0 && label.Object.GetInAncestors<ScrollView>() is null))
        {
            var room = label.Rect.Size;
            // Measured at the label's own width, so a text that wraps into too many lines shows up
            // as too high. One unit is allowed for rounding.
            var wanted = label.Measure(label.Rect.Width);
            Assert.True(
                wanted.X <= room.X + 1 && wanted.Y <= room.Y + 1, $"{where}: \"{label.Text}\" needs {wanted} and has {room}.");
            Assert.True(
                IsWithin(label.Rect.ScreenArea, screen),
                $"{where}: \"{label.Text}\" is beyond the edge at {label.Rect.ScreenArea}.");
        }
        var widgets = Windows.Object.GetAllInTree<Widget>()
            // Pictures of vehicles are left out, because the arrows that lead to them may lie over them.
            .Where(static widget => widget.IsInteractable && widget is not (Scrollbar or Slider { IsReadOnly: true })
                && widget.Object.Get<UITankSelection>() is null)
            .ToList();
        foreach (var widget in widgets)
        {
            var area = widget.Rect.ScreenArea;
            Assert.True(IsWithin(area, screen), $"{where}: {widget} is beyond the edge at {area}.");
            Assert.True(widget is not Button button || HasEffect(button), $"{where}: {widget} does nothing.");
            // Only widgets of the same panel that both scroll or both stand still are compared, as
            // others may overlap on purpose.
            var others = widgets.Where(other =>
                other != widget && SharesPanel(other, widget) && Scrolls(other) == Scrolls(widget));
            Assert.All(others, other =>
                Assert.False(other.Rect.ScreenArea.Overlaps(area), $"{where}: {widget} lies on {other}."));
        }
    }

    /// <summary>
    /// Looks by reflection for a filled array among the private fields of the button's Signal. This
    /// relies on Signal keeping its listeners in an array: with another kind of collection every
    /// button would seem to do nothing.
    /// </summary>
    private static bool HasEffect(Button button) => typeof(Signal)
        .GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
        .Any(listeners => listeners.GetValue(button.Clicked) is Array { Length: > 0 });

    private static bool IsWithin(Rect area, Rect screen) =>
        area.X >= screen.X - 1 && area.Y >= screen.Y - 1 && area.MaxX <= screen.MaxX + 1 && area.MaxY <= screen.MaxY + 1;

    // Whether the widget is part of a scroll view's content. Such content may lie under the arrows that scroll it.
    private static bool Scrolls(Widget widget) =>
        widget.Object.GetInAncestors<ScrollView>()?.Content?.Object.GetAllInTree<Widget>().Contains(widget) == true;

    // A message may lie over buttons of the panel below.
    private bool SharesPanel(Widget a, Widget b) => PanelOf(a) == PanelOf(b);

    /// <summary>
    /// Climbs until the grandparent is the Windows object: for Windows &gt; layer &gt; panel &gt;
    /// button it returns the panel. The widget must lie at least two levels below Windows, or the
    /// climb runs past the root and throws.
    /// </summary>
    private SceneObject PanelOf(Widget widget)
    {
        var o = widget.Object;
        while (o.Parent!.Parent != Windows.Object)
            o = o.Parent;
        return o;
    }
}
