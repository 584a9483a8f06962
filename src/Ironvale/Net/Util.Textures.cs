using Ironvale.Engine.Graphics;

namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Copies what a render texture shows now. Slow. A fixed name that nothing uses.</summary>
    public static Texture GetRTPixels(RenderTexture source) => new(source.Name, source.Picture);
}
