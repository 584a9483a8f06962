using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Scenery;

/// <summary>
/// Activates or deactivates objects when something enters its trigger. They are switched one after the other, each at the end of
/// a frame.
/// </summary>
public abstract class SwitchingOnTrigger : Component, ITouchBegan
{
    public SceneObject[] m_ObjectoToEnable { get; set; } = [];

    protected abstract bool Active { get; }

    public void OnTouchBegan(Touch touch) => StartRoutine(Switch());

    private IEnumerator<Wait?> Switch()
    {
        foreach (var thing in m_ObjectoToEnable)
        {
            yield return Wait.EndOfFrame;
            thing.Active = Active;
        }
    }
}
