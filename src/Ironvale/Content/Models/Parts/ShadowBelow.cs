using Ironvale.Engine.Graphics;
using Ironvale.Performance;

namespace Ironvale.Content.Models;

/// <summary>The dark spot on the ground below what flies, for devices that draw no real shadows.</summary>
internal static class ShadowBelow
{
    /// <param name="model">What flies.</param>
    /// <param name="width">From side to side, in metres.</param>
    /// <param name="length">From nose to tail.</param>
    /// <param name="strength">How dark it is, from 0 to 1.</param>
    public static BlobShadow Add(SceneObject model, float width, float length, float strength = 0.45f)
    {
        var place = new SceneObject("Shadow", model);
        var shadow = place.Add(new BlobShadow
        {
            Size = new Vector2(width, length),
            Colour = Color.Black.WithAlpha(strength),
            Enabled = false,
        });
        place.Add<PerformaceRegister>(register => register.m_Shadow.Add(shadow));
        return shadow;
    }
}
