using Ironvale.Engine.Graphics;
using Ironvale.Performance;

namespace Ironvale.Content.Models;

/// <summary>Adds the dark spot on the ground below something that flies, for quality levels without real shadows.</summary>
internal static class ShadowBelow
{
    /// <param name="model">The object above the shadow, such as the model of an aircraft.</param>
    /// <param name="width">The width of the shadow, in metres.</param>
    /// <param name="length">The length of the shadow from front to back, in metres.</param>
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
