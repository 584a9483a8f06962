using Ironvale.Engine.Graphics;

namespace Ironvale.Net;

public static partial class Util
{
    /// <summary>Keeps what a render texture shows now, whatever is drawn into it later. Slow.</summary>
    public static Texture GetRTPixels(RenderTexture source) => new(source.Name, source.Picture);
}
