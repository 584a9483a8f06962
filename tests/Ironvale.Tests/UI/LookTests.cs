using Ironvale.Engine.Graphics;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.UI;

public class LookTests : ScreenTest
{
    private static readonly (int, int)[] Screens = [(1280, 720), (2560, 1440), (1024, 768), (2560, 1080)];

    [Theory]
    [InlineData("en")]
    [InlineData("pt")]
    public void No_text_is_cut_off_and_no_button_lies_on_another(string language)
    {
        Texts.Choose(Texts.Find(language)!);
        foreach (var (name, open, close) in Panels())
        {
            open();
            foreach (var (width, height) in Screens)
            {
                Window.Resize(width, height);
                GameLoop.StepFor(0.3);
                Check($"{name} at {width} x {height}");
            }
            close();
        }
    }

    private IEnumerable<(string, Action, Action)> Panels()
    {
        void Back() => Windows.GoBackWindow();
        yield return ("main menu", () => { }, () => { });
        foreach (var panel in (UiRect[])
        [
            Windows.mainPainel!.Object.GetInTree<Ironvale.UI.Menus.UIGoToPanel>()!.m_ShowPanel!,
            Windows.m_HUDPanel!,
            Windows.m_AbandonGamePanel!,
        ])
            yield return (panel.Object.Name, () => Windows.ChangeTo(panel, saveHistory: true), Back);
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
        for (var i = 1; i <= 12; i++)
        {
            var tip = $"Geral.Tip{i}";
            yield return (tip, () => WindowsManager.Toast(Strings.GetValue(tip), 0.1f), () => GameLoop.StepFor(1));
            yield return ($"loading with {tip}", () =>
            {
                Windows.ShowSplashInProgress();
                Windows.loadPanel!.Object.GetInTree<Ironvale.UI.Menus.TextTip>()!.m_tx_LoadMessage.Phrase = Phrase.Of(tip);
            }, () => Windows.ExitGameScene(null));
        }
    }

    private void Check(string where)
    {
        var screen = new Rect(0, 0, Window.Width, Window.Height);
        foreach (var label in Windows.Object.GetAllInTree<Label>().Where(static label =>
            label.Text.Length > 0 && label.Object.GetInAncestors<ScrollView>() is null))
        {
            var room = label.Rect.Size;
            var wanted = label.Measure(label.Rect.Width);
            Assert.True(
                wanted.X <= room.X + 1 && wanted.Y <= room.Y + 1, $"{where}: \"{label.Text}\" needs {wanted} and has {room}.");
            Assert.True(
                IsWithin(label.Rect.ScreenArea, screen),
                $"{where}: \"{label.Text}\" is beyond the edge at {label.Rect.ScreenArea}.");
        }
        var widgets = Windows.Object.GetAllInTree<Widget>()
            .Where(static widget => widget.IsInteractable && widget is not Scrollbar)
            .ToList();
        foreach (var widget in widgets)
        {
            var area = widget.Rect.ScreenArea;
            Assert.True(IsWithin(area, screen), $"{where}: {widget} is beyond the edge at {area}.");
            Assert.All(widgets.Where(other => other != widget && SharesPanel(other, widget)), other =>
                Assert.False(other.Rect.ScreenArea.Overlaps(area), $"{where}: {widget} lies on {other}."));
        }
    }

    private static bool IsWithin(Rect area, Rect screen) =>
        area.X >= screen.X - 1 && area.Y >= screen.Y - 1 && area.MaxX <= screen.MaxX + 1 && area.MaxY <= screen.MaxY + 1;

    // A message lies over buttons of the panel below, which are off for the while.
    private bool SharesPanel(Widget a, Widget b) => PanelOf(a) == PanelOf(b);

    private SceneObject PanelOf(Widget widget)
    {
        var o = widget.Object;
        while (o.Parent!.Parent != Windows.Object)
            o = o.Parent;
        return o;
    }
}
