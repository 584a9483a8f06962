using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The first menu: the game's name and what there is to do, with the battlefield beside them. Behaves as
/// <see cref="UIMainPanel"/> says.
/// </summary>
internal static class MainPanel
{
    private static readonly TextLook Logo = new(FontFace.Bold, 84, Theme.Text);
    private static readonly PanelStyle PlayStyle = Theme.AccentButton with { Radius = Theme.LargeRadius };

    public static UiRect Build(UiRect canvas, UiRect about)
    {
        var panel = canvas.AddScreen("Main", PanelTraits.HidesTopBar);
        var main = panel.Object.Add<UIMainPanel>();
        var column = panel.AddColumn("Menu", Theme.Gap);
        column.Align = Align.Left;
        column.Stretches = false;
        column.Rect.At(Align.Left, 56, 10, 560, 480);
        column.Object.Add<Entrance>().From = new Vector2(-30, 0);
        AddLogo(column.Rect);

        var play = column.Rect.AddMenuButton("Play", Phrase.Of("MainPanel.bb_play"), PlayStyle, Icons.Play);
        play.Rect.AtLeast(300, 76);
        foreach (var label in play.Object.GetAllInTree<Label>(includeInactive: true))
        {
            label.Size = 28;
            label.Face = label.Name == "Icon" ? FontFace.Regular : FontFace.Bold;
            label.Color = Theme.DarkText;
        }
        play.Clicked.Bind(main.Play);
        var aboutButton = column.Rect.AddMenuButton(
            "About", Phrase.Of("AboutPanel.title"), Theme.SteelButton, Icons.Info, PadControl.Action4);
        aboutButton.Rect.AtLeast(300, 52);
        aboutButton.Object.Add<UIGoToPanel>().m_ShowPanel = about;
        main.m_textUser = AddUser(panel);
        panel.FocusesFirst(play);
        return panel;
    }

    private static Label AddUser(UiRect panel)
    {
        var plate = panel.AddRow("User", 10, new Edges(14, 8, 18, 8));
        plate.FitsWidth = true;
        plate.Align = Align.Centre;
        plate.Rect.At(Align.TopLeft, 56, 40, 100, 40);
        plate.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        plate.Rect.AddIcon("Icon", Icons.User, 16, Theme.Accent);
        var name = plate.Rect.AddLabel("Name", "", Theme.Strong);
        name.Tags = false;
        return name;
    }

    private static void AddLogo(UiRect column)
    {
        var logo = column.Add("Logo").AtLeast(520, 150);
        logo.AddLabel("Name", "IRONVALE", Logo).Rect.At(Align.TopLeft, -4, 0, 520, 102);
        var line = logo.AddPanel("Line", Theme.AccentFill with { Radius = 3 });
        line.TakesPointer = false;
        line.Rect.At(Align.TopLeft, 0, 104, 84, 6);
    }
}
