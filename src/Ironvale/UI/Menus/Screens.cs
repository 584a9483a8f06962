/*
 * Builds the loading, main and HUD panels in code on one canvas and hands them to a
 * WindowsManager, which starts on the loading panel. Build is the entry point and calls one
 * private builder for each panel. The main and HUD panels are created inactive, so they stay
 * hidden until something activates them.
 */
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.UI.Menus;

/// <summary>Builds the panels that menus and matches show, on a canvas that stays for the whole run.</summary>
public static class Screens
{
    public static void Build(GameSettings settings)
    {
        var canvas = Ui.MakeCanvas("Screens");
        var loading = BuildLoading(canvas);
        canvas.Object.Add<WindowsManager>(windows =>
        {
            windows.loadPanel = loading;
            windows.mainPainel = BuildMain(canvas, settings);
            windows.hudPanel = BuildHud(canvas);
            // Comes last, so that the manager has all three panels when it makes its first switch.
            windows.ChangeTo(loading);
        });
    }

    private static UiRect BuildLoading(UiRect canvas)
    {
        var panel = canvas.AddPanel("Loading", Theme.Backdrop).Rect;
        panel.AddLabel("Title", "Ironvale", Theme.Display, Align.Centre).Rect.At(Align.Centre, 0, 40, 600, 60);
        var bar = panel.AddBar("Progress");
        bar.Rect.At(Align.Centre, 0, -30, 420, 8);
        panel.Object.Add<UIPanelLoading>().sliderProgress = bar;
        return panel;
    }

    private static UiRect BuildMain(UiRect canvas, GameSettings settings)
    {
        var panel = canvas.Add("Main");
        panel.Object.Active = false;
        var column = panel.AddColumn("Modes", Theme.Gap);
        column.Rect.At(Align.Centre, 0, 0, 360, 320);
        column.Rect.AddLabel("Title", "Ironvale", Theme.Display, Align.Centre);
        for (var i = 0; i < settings.modeList.Count; i++)
        {
            var mode = settings.modeList[i];
            var button = column.Rect.AddButton(mode.Id, Phrase.Of(mode.NameTag), i == 0 ? Theme.AccentButton : Theme.SteelButton);
            // Each handler needs its own copy, because the loop has a single i. With three modes,
            // handlers that captured i would all pass 3.
            var index = i;
            // The first map is looked up at the click, not while the menu is built. Without a
            // LobbyManager the click does nothing.
            button.Clicked.Add(() => LobbyManager.Instance?.PlayAgainstBots(settings.multiPlayerMapList[0].sceneName, index));
        }
        return panel;
    }

    private static UiRect BuildHud(UiRect canvas)
    {
        var panel = canvas.Add("Hud");
        panel.Object.Active = false;
        var message = panel.AddLabel("Message", "", Theme.Title, Align.Centre);
        message.Rect.At(Align.Top, 0, 120, 900, 160);
        panel.Object.Add<HUDPanel>().m_Message = message;
        return panel;
    }
}
