using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

internal static class LoadingPanel
{
    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("Loading", PanelTraits.HidesTopBar | PanelTraits.BlocksBack);
        panel.Object.Add<UiGroup>();
        panel.AddPanel("Backdrop", Theme.Backdrop);
        AddPicture(panel);

        var tip = panel.AddRow("Tip", 12);
        (tip.Align, tip.Stretches) = (Align.Centre, false);
        tip.Rect.At(Align.Bottom, 0, 92, 1100, 30);
        tip.Rect.AddIcon("Icon", Icons.Info, 18, Theme.Accent);
        var text = tip.Rect.AddLabel("Text", "", Theme.Body with { Size = 18 });
        tip.Object.Add<TextTip>().m_tx_LoadMessage = text;

        var bar = panel.AddBar("Progress");
        bar.Rect.At(Align.Bottom, 0, 56, 640, 8);
        panel.Object.Add<UIPanelLoading>().sliderProgress = bar;
        return panel;
    }

    /// <summary>The game's name before a gun sight, which is hardly brighter than what it lies on.</summary>
    public static void AddPicture(UiRect panel)
    {
        var sight = panel.AddIcon("Emblem", Icons.Crosshairs, 440, Color.White.WithAlpha(0.025f));
        sight.Rect.At(Align.Centre, 0, 30, 540, 540);
        panel.AddLabel("Name", "IRONVALE", new TextLook(FontFace.Bold, 84, Theme.Text), Align.Centre).Rect.At(Align.Centre, 0, 30, 800, 104);
    }
}
