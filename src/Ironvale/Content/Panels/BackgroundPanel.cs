using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>
/// The background of the menus. Behind the main menu, the 3D scene of a camp is visible; all other menus have a picture.
/// The behaviour is in <see cref="UIBackground"/>.
/// </summary>
internal static class BackgroundPanel
{
    // Darkens the left side, where the main menu is, and the lower edge a little.
    private static readonly Texture Vignette = new("menu vignette", 128, 72, static painter => painter.Fill(static at =>
    {
        var left = 0.86f * (1 - Smooth(at.X / 0.62f));
        var bottom = 0.5f * Smooth((at.Y - 0.62f) / 0.5f);
        return Color.FromRgb(0x0D1220).WithAlpha(1 - (1 - left) * (1 - bottom));
    }));

    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.Add("Background");
        panel.AddImage("Vignette", Vignette).TakesPointer = false;
        var shade = AddGround(panel, "Shade", Grounds.Night);
        shade.Object.Add<UICoversScene>();
        var sea = AddGround(panel, "Sea", Grounds.Sea);
        var (hall, lamp) = Hall.Add(panel);
        hall.Alpha = 0;
        var buttons = panel.Add("Buttons").Object.Add<UiGroup>();
        var rect = buttons.Object.Require<UiRect>();
        rect.At(Align.BottomLeft, 56, 40, 200, 52);
        var background = panel.Object.Add<UIBackground>();
        background.m_canvasGroup = buttons;
        background.m_shade = shade;
        background.m_sea = sea;
        background.m_hall = hall;
        background.m_lamp = lamp;
        background.m_back = AddBackButton(rect, "Back", "Geral.Back", Icons.Back, background, 52).Object;
        background.m_quit = AddBackButton(rect, "Quit", "MainPanel.bb_quit", Icons.Power, background, 44);
        background.m_FPS = AddFrameRate(panel).Object;
        return panel;
    }

    private static UiGroup AddGround(UiRect panel, string name, Texture picture)
    {
        var image = panel.AddImage(name, picture);
        image.TakesPointer = false;
        var group = image.Object.Add<UiGroup>();
        group.Alpha = 0;
        return group;
    }

    private static Label AddFrameRate(UiRect panel)
    {
        var label = panel.AddLabel("FrameRate", "", Theme.Note, Align.Right);
        // The label is lower on the screen than the buttons of all panels, so it doesn't cover them.
        label.Rect.At(Align.BottomRight, 20, 10, 100, 18);
        label.Object.Add<HUDFPS>();
        return label;
    }

    private static Button AddBackButton(
        UiRect parent, string name, string text, string icon, UIBackground background, float height)
    {
        var button = parent.AddMenuButton(name, Phrase.Of(text), Theme.Glass, icon);
        button.Object.Require<RowLayout>().FitsWidth = true;
        button.Rect.At(Align.BottomLeft, 0, 0, 120, height);
        button.Clicked.Add(background.BackButonPress);
        return button;
    }

    private static float Smooth(float x)
    {
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - 2 * x);
    }
}
