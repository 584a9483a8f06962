using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// A marker that points to a tank or an objective outside the screen, or covered by a part of the match's display. Its picture
/// stays upright. <see cref="UIInfoGame"/> moves it.
/// </summary>
internal static class Pointer
{
    private static readonly Color Ground = Color.FromRgb(0x141B2B).WithAlpha(0.85f);

    /// <summary>A tank seen from above.</summary>
    private static readonly Texture Tank = new("pointed tank", 64, 64, static painter => painter
        .Box(new Rect(0.16f, 0.28f, 0.16f, 0.66f), Theme.Text, 0.05f)
        .Box(new Rect(0.68f, 0.28f, 0.16f, 0.66f), Theme.Text, 0.05f)
        .Box(new Rect(0.34f, 0.34f, 0.32f, 0.56f), Theme.Text.WithAlpha(0.75f), 0.04f)
        .Box(new Rect(0.46f, 0.04f, 0.08f, 0.5f), Theme.Text, 0.02f)
        .Disc(new(0.5f, 0.6f), 0.13f, Theme.Text));

    private static readonly Texture Tip = new("pointer's tip", 128, 128, static painter => painter
        .Polygon(Color.White, new(0.5f, 0.03f), new(0.34f, 0.27f), new(0.66f, 0.27f)));

    public static readonly Template ToTank = Make("Pointer", Theme.Bad, static drop => drop.AddImage("Tank", Tank).Rect);

    public static readonly Template ToGoal =
        Make("GoalPointer", Theme.Accent, static drop => drop.AddIcon("Goal", Icons.Bullseye, 24, Theme.Accent).Rect);

    private static Template Make(string name, Color tip, Func<UiRect, UiRect> addPicture) => new(name, pointer =>
    {
        var rect = pointer.Add<UiRect>();
        // The marker's tip stays at the edge, and the rest inside the screen.
        rect.Pivot = new Vector2(0.5f, 1);
        rect.Size = new Vector2(58);
        rect.AnchoredPosition = default;
        var drop = pointer.Add<Image>();
        drop.Sprite = Template.Share(() => new Texture(name, 128, 128, static painter => painter
            .Polygon(Ground, new(0.5f, 0), new(0.24f, 0.44f), new(0.76f, 0.44f)).Disc(new(0.5f, 0.62f), 0.36f, Ground)));
        drop.TakesPointer = false;
        var point = rect.AddImage("Tip", Tip);
        point.Color = tip;
        point.TakesPointer = false;
        var picture = addPicture(rect);
        picture.At(Align.Centre, 0, -7, 24, 24);
        picture.Pivot = new Vector2(0.5f);
        var indicator = pointer.Add<OffScreendIndicator>();
        indicator.miniTankIndicator = picture.Object;
        indicator.Tip = point;
    });
}
