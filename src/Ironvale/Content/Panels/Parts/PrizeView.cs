/*
 * Shows a reward picture with its count in front of a round light with rays. The light's texture
 * is computed once per pixel position from a formula and shared by all lights, and AddTurningLight
 * puts it into an image that AddPrize places behind the picture. AddPrize returns the component
 * that holds the parts, with the count still empty.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A prize in front of turning rays of light.</summary>
internal static class PrizeView
{
    private static readonly Texture Rays = new("turning light", 384, 384, static painter => painter.Fill(static at =>
    {
        var from = at - new Vector2(0.5f);
        // Zero in the middle and 1 at the middle of each side, where the light has faded out.
        var way = from.Length() * 2;
        // Eleven rays. The factor must be a whole number, or a seam would show where the angle
        // jumps from pi to -pi.
        var ray = 0.5f + 0.5f * MathF.Sin(MathF.Atan2(from.Y, from.X) * 11);
        var edge = Math.Clamp(1 - way, 0, 1);
        var glow = MathF.Exp(-way * way * 16);
        return Color.Lerp(Color.FromRgb(0xFFB860), Color.FromRgb(0xFFF0C8), glow)
            .WithAlpha(MathF.Min(1, (ray * ray * 0.8f + 0.35f * edge) * edge + 0.7f * glow));
    }));

    /// <summary>Adds the turning light in the middle of the parent.</summary>
    public static Image AddTurningLight(this UiRect parent, float side)
    {
        var light = parent.AddImage("Light", Rays);
        light.TakesPointer = false;
        light.Rect.At(Align.Centre, 0, 0, side, side);
        light.Object.Add<TurningLight>();
        return light;
    }

    /// <summary>Adds a reward with its light in the middle of the parent.</summary>
    public static UIItemReward AddPrize(this UiRect parent, float side, float light)
    {
        var place = parent.Add("Prize");
        place.At(Align.Centre, 0, 0, side, side);
        var splash = place.AddTurningLight(light);
        var picture = place.AddImage("Reward");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.At(Align.Centre, 0, 0, side, side);
        var count = place.AddLabel("Count", "", Theme.Title, Align.Centre);
        // The negative offset puts the count below the picture's square.
        count.Rect.At(Align.Bottom, 0, -40, 160, 36);
        return place.Object.Add(new UIItemReward
        {
            m_RawRewardImage = picture,
            m_Splash = splash.Object,
            m_TextCount = count,
        });
    }
}
