using Ironvale.Engine.Graphics;
using Ironvale.Performance;

namespace Ironvale.Content.Models;

/// <summary>Adds the dark spot on the ground below an aircraft, for devices that draw no real shadows.</summary>
internal static class ShadowBelow
{
    /// <param name="model">The model of the aircraft.</param>
    /// <param name="width">The width of the shadow, in metres.</param>
    /// <param name="length">The length of the shadow from nose to tail, in metres.</param>
    /// <param name="strength">The darkness of the shadow, from 0 to 1.</param>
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
