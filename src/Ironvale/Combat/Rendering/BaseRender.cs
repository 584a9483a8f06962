using Ironvale.Engine.Graphics;
using Ironvale.Services;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Sits on the top object of a render model: the look of a networked thing, without rules or state of its own.
/// </summary>
public class BaseRender : Component
{
    private const string k_HiddenHelper = "PROC_PLANE";

    private List<MeshRenderer>? m_MeshRenderer;

    /// <summary>The part that its death tears off, if any.</summary>
    public virtual SceneObject? FliesOff => null;

    /// <summary>Puts the model back as its template has it, for its next use.</summary>
    public virtual void SetDefaults() => Object.LocalPosition = Vector3.Zero;

    /// <summary>The box in the world around all meshes that are shown; all zero when there are none.</summary>
    public Bounds GetBounds() => GetBounds(pIgnoreInactive: true);

    /// <summary>The same, perhaps with those on inactive objects. Flat meshes don't count.</summary>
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

    /// <summary>Whether the model itself hides that part. A vehicle that is hidden as a whole is as large as ever.</summary>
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
