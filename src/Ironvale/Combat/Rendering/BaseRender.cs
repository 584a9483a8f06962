using Ironvale.Engine.Graphics;
using Ironvale.Services;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// The component on the top object of a model that makes a networked object visible. The rules of the game and the
/// networked state are on that object, not on the model.
/// </summary>
public class BaseRender : Component
{
    private const string k_HiddenHelper = "PROC_PLANE";

    private List<MeshRenderer>? m_MeshRenderer;

    /// <summary>The part that comes off when the object is destroyed; null for none.</summary>
    public virtual SceneObject? FliesOff => null;

    /// <summary>Resets the model for its next use.</summary>
    public virtual void SetDefaults() => Object.LocalPosition = Vector3.Zero;

    /// <summary>Returns the bounds in world space, without the meshes on inactive objects.</summary>
    public Bounds GetBounds() => GetBounds(pIgnoreInactive: true);

    /// <summary>
    /// Returns the bounds of the meshes in world space, with or without those on inactive objects; all zero if there are none.
    /// Flat meshes, disabled renderers, and parts that the model itself hid at the first call are always ignored.
    /// </summary>
    public Bounds GetBounds(bool pIgnoreInactive)
    {
        var all = Bounds.Empty;
        foreach (var mesh in m_MeshRenderer ??= FindMeshes())
        {
            if (!mesh.IsAlive())
            {
                AnalyticsManager.AnalyticsLogException(
                    $"{Name}.GetBounds -> NULL render -> {string.Join(';', m_MeshRenderer.Select(NameOf))}", isFatal: true);
                continue;
            }
            if (!mesh.Enabled || (pIgnoreInactive && !mesh.Object.ActiveInTree))
                continue;
            var box = mesh.WorldBounds;
            if (box.Size is { X: > 0, Y: > 0, Z: > 0 })
                all = all.Including(box);
        }
        return all.IsEmpty ? default : all;
    }

    private List<MeshRenderer> FindMeshes()
    {
        var found = Object.GetAllInTree<MeshRenderer>(includeInactive: true);
        found.RemoveAll(mesh => mesh.Name == k_HiddenHelper || IsLeftOut(mesh.Object));
        return found;
    }

    /// <summary>
    /// Whether the model itself hides the part. This ignores whether the whole vehicle is hidden, so that its size stays the
    /// same.
    /// </summary>
    private bool IsLeftOut(SceneObject part)
    {
        for (var one = part; one != Object; one = one.Parent!)
        {
            if (!one.Active)
                return true;
        }
        return false;
    }

    private static string NameOf(MeshRenderer mesh) => mesh.IsAlive() ? mesh.Name : "Null";
}
