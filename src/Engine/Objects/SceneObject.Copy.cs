namespace Ironvale.Engine.Objects;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the object and everything below it. The copy's name ends with "(Clone)". <paramref name="prepare"/> can change the
    /// copy before it is activated. A copy of an inactive object stays inactive, and so does any copy if
    /// <paramref name="activate"/> is false.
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

    /// <summary>Copies the object to a position and rotation in the world.</summary>
    public SceneObject Copy(Vector3 at, Quaternion turned, SceneObject? parent = null, Action<SceneObject>? prepare = null) =>
        Copy(parent, copy =>
        {
            copy.SetPose(at, turned);
            prepare?.Invoke(copy);
        });

    // The root of the copy is inactive until everything below it has been copied.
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
