namespace Ironvale.Foundation;

public static class glueLinkHelper
{
    /// <summary>Detaches the object from the one that it follows. Pooled objects need this before their next use.</summary>
    public static void RemoveGlueLink(SceneObject what) => what.Get<GlueLink>()?.ClearLink();
}
