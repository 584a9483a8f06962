namespace Ironvale.Foundation;

public static class glueLinkHelper
{
    /// <summary>
    /// Detaches the object if a <see cref="glue"/> component lets it follow another object. Pooled objects need this before their
    /// next use.
    /// </summary>
    public static void RemoveGlueLink(SceneObject what) => what.Get<GlueLink>()?.ClearLink();
}
