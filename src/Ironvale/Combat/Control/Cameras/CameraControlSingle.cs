/*
 * Registers the first living rig in s_instance; a later one destroys itself before the base class
 * looks up its camera.
 */
namespace Ironvale.Combat.Control;

/// <summary>A camera rig that exists once and survives the loading of other scenes.</summary>
public sealed class CameraControlSingle : CameraControl
{
    public static CameraControlSingle? s_instance { get; private set; }

    protected override void OnCreated()
    {
        if (s_instance.IsAlive())
        {
            Log.Warning($"<color=lightblue>Trying to create a second instance of {nameof(CameraControlSingle)}</color>");
            Object.Destroy();
            return;
        }
        s_instance = this;
        base.OnCreated();
        Object.SurviveSceneLoads();
    }

    protected override void OnDestroyed()
    {
        // A rejected duplicate was never stored in s_instance, so its destruction must leave the
        // surviving rig's reference in place.
        if (s_instance == this)
            s_instance = null;
    }
}
