namespace Ironvale.Foundation;

public static class glueLinkHelper
{
    /// <summary>Lets go of whatever the object follows, as pooled things do before their next use.</summary>
    public static void RemoveGlueLink(SceneObject what) => what.Get<GlueLink>()?.ClearLink();
}
