using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>
/// The screen that is shown while the program starts and while a match loads. The behaviour is in <see cref="UIPanelLoading"/>.
/// </summary>
internal static class LoadingPanel
{
    // The vehicles and their places relative to the middle of the screen. The last one is in front of the others.
    private static readonly (Texture Picture, float X, float Y, float Size)[] LineUp =
    [
        (ModelPicture.Make(Lynx.Model, Color.FromRgb(0xDE5B44), 288), -210, 92, 240),
        (ModelPicture.Make(Owl.Model, Color.FromRgb(0x4E8AD0), 288), 210, 97, 240),
        (ModelPicture.Make(Mammoth.Model, Color.FromRgb(0xE8B23A), 440), 0, 112, 360),
    ];

    private static readonly Texture Glow = new("loading glow", 64, 36, static painter => painter.Fill(static at =>
        Color.FromRgb(0x6E8BBE)
            .WithAlpha(0.34f * MathF.Exp(-(MathF.Pow((at.X - 0.5f) * 3.4f, 2) + MathF.Pow((at.Y - 0.38f) * 3.4f, 2))))));

    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("Loading", PanelTraits.HidesTopBar | PanelTraits.BlocksBack | PanelTraits.HoldsMessages);
        panel.Object.Add<UiGroup>();
        panel.AddPanel("Backdrop", Theme.Backdrop);
        AddPicture(panel);

        panel.AddMatchGoal();
        var tip = panel.AddRow("Tip", 12);
        tip.Align = Align.Centre;
        tip.Stretches = false;
        tip.Rect.At(Align.Bottom, 0, 78, 1100, 30);
        tip.Rect.AddIcon("Icon", Icons.Info, 18, Theme.Accent);
        var text = tip.Rect.AddLabel("Text", "", Theme.Body with { Size = 18 });
        tip.Object.Add<TextTip>().m_tx_LoadMessage = text;

        var bar = panel.AddBar("Progress");
        bar.Rect.At(Align.Bottom, 0, 200, 420, 8);
        panel.Object.Add<UIPanelLoading>().sliderProgress = bar;
        return panel;
    }

    /// <summary>Adds the name and the goal of the match below the game's name. They are empty while the program starts.</summary>
    public static UiGroup AddMatchGoal(this UiRect panel)
    {
        var lines = panel.AddColumn("Goal", 2);
        lines.Align = Align.Bottom;
        lines.Stretches = false;
        lines.Rect.At(Align.Bottom, 0, 130, 1100, 64);
        var name = lines.Rect.AddLabel("Mode", "", Theme.Strong with { Colour = Theme.Accent }, Align.Centre);
        name.AddEdge();
        // When the battlefield appears, the text stays visible in front of it for a moment, so it needs a dark plate.
        var plate = lines.Rect.AddRow("Plate", 0, new Edges(16, 6));
        plate.Object.Add(new Panel { Style = Theme.Glass with { ShadowSize = 0 }, TakesPointer = false });
        var goal = plate.Rect.AddLabel("Text", "", Theme.Heading, Align.Centre);
        lines.Object.Add(new UIMatchGoal { m_Name = name, m_Goal = goal, m_Plate = plate.Object });
        return lines.Object.Add<UiGroup>();
    }

    /// <summary>Adds the game's name, and three vehicles above it.</summary>
    public static void AddPicture(UiRect panel)
    {
        panel.AddImage("Glow", Glow).TakesPointer = false;
        foreach (var (picture, x, y, size) in LineUp)
        {
            var vehicle = panel.AddImage("Vehicle", picture);
            vehicle.TakesPointer = false;
            vehicle.KeepsAspect = true;
            vehicle.Rect.At(Align.Centre, x, y, size, size);
        }
        panel.AddLabel(
            "Name", "IRONVALE", new TextLook(
                FontFace.Bold, 84, Theme.Text), Align.Centre).Rect.At(Align.Centre, 0, -80, 800, 104);
    }
}
