using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// Signs above vehicles and turrets in a match. Bars have their size in metres, names in units of the screen.
/// <see cref="NameCanvas"/>, <see cref="UIHealthBar"/> and <see cref="UIBarCanvas"/> are their behaviour.
/// </summary>
public static class VehicleSigns
{
    private const float BarHeight = 0.52f;
    private const float ClockSize = 0.95f;

    private static readonly Color Ground = Color.FromRgb(0x10151F);
    private static readonly Color Neutral = Color.FromRgb(0xE6E1D3);

    public static readonly Template Name = new("PlayerName", static sign =>
    {
        AddCanvas(sign, rise: 3.4f, keepsSize: true);
        var text = sign.Require<UiRect>().AddLabel("Name", "", new TextLook(FontFace.Bold, 36, Theme.Text), Align.Bottom);
        text.Rect.At(Align.Bottom, 0, 0, 600, 47);
        text.Object.Add(new Outline { Color = Color.FromRgb(0x10151F).WithAlpha(0.8f), Distance = new Vector2(2) });
        sign.Add<UiGroup>();
        sign.Add<NameCanvas>().m_NameText = text;
    });

    public static readonly Template Health = new("HealthBar", static sign =>
    {
        AddCanvas(sign, rise: 0, keepsSize: false);
        var slider = AddBar(sign.Require<UiRect>(), BarHeight);
        sign.Require<FacesCamera>().Bar = slider.Object.Require<UiRect>();
        sign.Add(new UIHealthBar
        {
            m_FillImage = slider.Fill!.Object.Require<Graphic>(),
            m_AdjustSizeXZ = true,
            m_FullHealthColor = Neutral,
            m_ZeroHealthColor = Neutral,
        });
    });

    /// <summary>
    /// A bar for the time until a gun that a player has placed breaks down. It has its owner's colour, so it is thinner than a
    /// health bar and begins with a clock: a green one above an enemy's gun would look like the health of a friend.
    /// </summary>
    public static readonly Template Time = new("TimeBar", static sign =>
    {
        AddCanvas(sign, rise: 0, keepsSize: false);
        var bar = AddBar(sign.Require<UiRect>(), BarHeight * 0.7f).Object.Require<UiRect>();
        bar.OffsetMin += new Vector2(ClockSize * 0.4f, 0);
        var clock = bar.AddPanel("Clock", new PanelStyle(Ground, ClockSize / 2));
        clock.TakesPointer = false;
        clock.Rect.At(Align.Left, -ClockSize * 0.85f, 0, ClockSize, ClockSize);
        clock.Rect.AddIcon("Icon", Icons.Clock, ClockSize * 0.8f, Theme.Text).Rect.Fill();
    });

    internal static void AddCanvas(SceneObject sign, float rise, bool keepsSize)
    {
        sign.Layer = GameLayers.Signs;
        sign.Add<UiRect>().Size = keepsSize ? default : new Vector2(5);
        sign.Add(new Canvas { Mode = CanvasMode.World });
        sign.Add(new FacesCamera { Rise = rise, KeepsSize = keepsSize });
    }

    // The bar lies along the upper edge of a square around the vehicle.
    private static Slider AddBar(UiRect square, float height)
    {
        var line = square.AddPanel("Bar", new PanelStyle(Ground, height / 2));
        line.TakesPointer = false;
        line.Rect.AnchorMin = new Vector2(0.2f, 1);
        line.Rect.AnchorMax = new Vector2(0.8f, 1);
        line.Rect.OffsetMin = new Vector2(0, -height);
        line.Rect.OffsetMax = default;
        const float edge = 0.11f;
        var thickness = height - 2 * edge;
        var way = line.Rect.Add("Way").Fill(new Edges(edge, edge, edge, edge));
        var fill = way.AddPanel("Fill", new PanelStyle(Color.White, thickness / 2));
        fill.TakesPointer = false;
        var slider = line.Object.Add<Slider>();
        slider.IsReadOnly = true;
        slider.Navigation = new Navigation(NavigationMode.None);
        slider.Fill = fill.Rect;
        // The smallest value is still visible as a dot.
        slider.LeastFill = thickness;
        return slider;
    }
}
