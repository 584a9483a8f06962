using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// A drop whose tip points at a tank beyond the screen's edge, with a tank in it that stays upright. <see cref="UIInfoGame"/>
/// moves it.
/// </summary>
internal static class Pointer
{
    private static readonly Color Ground = Color.FromRgb(0x141B2B).WithAlpha(0.85f);

    private static readonly Texture Drop = new("pointer", 128, 128, static painter => painter
        .Polygon(Ground, new(0.5f, 0), new(0.24f, 0.44f), new(0.76f, 0.44f)).Disc(new(0.5f, 0.62f), 0.36f, Ground)
        .Polygon(Theme.Bad, new(0.5f, 0.03f), new(0.34f, 0.27f), new(0.66f, 0.27f)));

    /// <summary>From above, as in the battle.</summary>
    private static readonly Texture Tank = new("pointed tank", 64, 64, static painter => painter
        .Box(new Rect(0.16f, 0.28f, 0.16f, 0.66f), Theme.Text, 0.05f)
        .Box(new Rect(0.68f, 0.28f, 0.16f, 0.66f), Theme.Text, 0.05f)
        .Box(new Rect(0.34f, 0.34f, 0.32f, 0.56f), Theme.Text.WithAlpha(0.75f), 0.04f)
        .Box(new Rect(0.46f, 0.04f, 0.08f, 0.5f), Theme.Text, 0.02f)
        .Disc(new(0.5f, 0.6f), 0.13f, Theme.Text));

    public static readonly Template Template = new("Pointer", static pointer =>
    {
        var rect = pointer.Add<UiRect>();
        // The tip stays at the edge, and the rest within the screen.
        rect.Pivot = new Vector2(0.5f, 1);
        rect.Size = new Vector2(58);
        rect.AnchoredPosition = default;
        var drop = pointer.Add<Image>();
        drop.Sprite = Drop;
        drop.TakesPointer = false;
        var tank = rect.AddImage("Tank", Tank);
        tank.TakesPointer = false;
        tank.Rect.At(Align.Centre, 0, -7, 24, 24);
        tank.Rect.Pivot = new Vector2(0.5f);
        pointer.Add<OffScreendIndicator>().miniTankIndicator = tank.Object;
    });
}
