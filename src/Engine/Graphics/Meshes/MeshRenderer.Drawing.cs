/*
 * Keeps the instance data and world bounds that cameras draw, and renews them only when a version
 * number has changed. Regroup resets both versions through ForgetLook and poseVersion, so a new
 * mesh or material is picked up by the next Refresh, which needs a mesh.
 */
namespace Ironvale.Engine.Graphics;

public sealed partial class MeshRenderer
{
    private Instance instance;
    private Bounds bounds;
    private int poseVersion = -1;
    private int look;
    private int lookVersion;

    /// <summary>The last frame in which a camera drew the renderer.</summary>
    internal long SeenInFrame { get; set; } = -1;

    /// <summary>Updates and returns what cameras draw. It is cheap while nothing changes.</summary>
    internal ref readonly Instance Refresh(out Bounds around)
    {
        if (poseVersion != Object.PoseVersion)
        {
            poseVersion = Object.PoseVersion;
            var world = Object.WorldMatrix;
            instance = new Instance(world, Paint, look);
            bounds = mesh!.Bounds.Transformed(world);
        }
        RefreshLook();
        around = bounds;
        return ref instance;
    }

    private void RefreshLook()
    {
        // Either set's change raises the sum. While it is 0, no slot is rented and the look stays
        // 0.
        var version = material.Properties.Version + (properties?.Version ?? 0);
        if (version == lookVersion)
            return;
        lookVersion = version;
        if (look == 0)
            instance.Look = look = LookTable.Rent();
        LookTable.Write(look, properties, material.Properties);
    }

    /// <summary>
    /// 0 means that no slot is held, so a second call returns nothing twice.
    /// </summary>
    private void ForgetLook()
    {
        if (look != 0)
            LookTable.Return(look);
        instance.Look = 0;
        look = 0;
        lookVersion = 0;
    }
}
