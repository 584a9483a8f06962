namespace Ironvale.Engine.Objects;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the object with all below it. The copy is named "… (Clone)" and is activated last, after
    /// <paramref name="prepare"/> has changed what it wants; with <paramref name="activate"/> false it stays inactive.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null, Action<SceneObject>? prepare = null, bool activate = true)
    {
        var copier = new ObjectCopier();
        var copy = CopyTree(copier, parent);
        copier.FillSettings();
        copy.Name = Name + "(Clone)";
        prepare?.Invoke(copy);
        copy.Active = activate && active;
        return copy;
    }

    /// <summary>A copy at a world pose.</summary>
    public SceneObject Copy(Vector3 at, Quaternion turned, SceneObject? parent = null, Action<SceneObject>? prepare = null) =>
        Copy(parent, copy =>
        {
            copy.SetPose(at, turned);
            prepare?.Invoke(copy);
        });

    // The top of the copy stays inactive until everything below it stands.
    private SceneObject CopyTree(ObjectCopier copier, SceneObject? parent)
    {
        var copy = new SceneObject(Name, parent, active: false)
        {
            Template = Template,
            Layer = Layer,
            LocalPosition = localPosition,
            LocalRotation = localRotation,
            LocalScale = localScale,
        };
        copier.Pair(this, copy);
        foreach (var component in components)
        {
            var twin = copy.Add(component.GetType());
            twin.Enabled = component.Enabled;
            copier.Pair(component, twin);
        }
        foreach (var child in children)
            child.CopyTree(copier, copy).active = child.active;
        return copy;
    }
}
