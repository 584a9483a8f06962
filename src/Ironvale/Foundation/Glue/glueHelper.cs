namespace Ironvale.Foundation;

/// <summary>
/// Attaches objects to an owner, so that they move with it. The owner gets a component <see cref="glue"/> for that if it has
/// none.
/// </summary>
public static class glueHelper
{
    /// <summary>Attaches an object at the offset that the given point has from the owner now.</summary>
    public static void AddGlue(SceneObject owner, SceneObject what, Vector3 position) => GlueOf(owner).Add(what, position);

    public static void AddGlue(SceneObject owner, SceneObject what) => AddGlue(owner, what, what.Position);

    /// <summary>Attaches an object at its owner's own position, optionally detaching all others first.</summary>
    public static glue AddGlueCenter(SceneObject owner, SceneObject what, bool turned = false, bool removePrevious = false)
    {
        var found = GlueOf(owner);
        if (removePrevious)
            found.Clear();
        found.Add(what, turned);
        return found;
    }

    public static void RemoveGlue(SceneObject owner, SceneObject what) => owner.Get<glue>()?.Remove(what);

    public static void ClearGlue(SceneObject owner) => owner.Get<glue>()?.Clear();

    private static glue GlueOf(SceneObject owner) => owner.Get<glue>() ?? owner.Add<glue>();
}
