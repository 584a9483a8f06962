using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>The menu that the pause button opens during a match. The behaviour is in <see cref="UIAbandonGamePanel"/>.</summary>
internal static class PausePanel
{
    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("Pause", PanelTraits.HidesBackground | PanelTraits.HidesTopBar);
        panel.AddDim();
        // The rows that explain the keys need a background, or the battlefield would show between the words.
        var controls = panel.AddControls(hasGround: true);
        var card = panel.AddDialog("Card", 520);
        card.Rect.AddLabel("Title", Phrase.Of("AbandonGamePanel.tx_title"), Theme.Title, Align.Centre);
        var goal = card.Rect.AddLabel("Goal", "", Theme.Body with { Size = 18, Colour = Theme.Accent }, Align.Centre);
        var text = card.Rect.AddLabel("Text", "", Theme.Body with { Size = 18 }, Align.Centre);
        goal.Wrap = text.Wrap = true;
        var pause = panel.Object.Add<UIAbandonGamePanel>();
        pause.m_Goal = goal;
        pause.m_AbandonText = text;
        pause.m_Controls = controls.Object;
        var buttons = card.Rect.AddButtonRow();
        var resume = buttons.Rect.AddMenuButton("Resume", Phrase.Of("AbandonGamePanel.bb_back"), Theme.AccentButton, Icons.Play);
        resume.Clicked.Add(pause.ButtonBack);
        var leave = buttons.Rect.AddMenuButton("Leave", Phrase.Of("AbandonGamePanel.bb_exit"), Theme.SteelButton, Icons.Power);
        leave.Clicked.Add(pause.Exit);
        foreach (var button in (Button[])[resume, leave])
            button.Rect.AtLeast(190, 52).Growing();
        panel.FocusesFirst(resume);
        return panel;
    }
}
