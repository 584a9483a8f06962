using Ironvale.Engine.Pooling;

namespace Ironvale.Combat.Damage;

/// <summary>Lets a crater sink into the ground, and then returns it to its pool.</summary>
public sealed class CraterHide : Component
{
    // The share of the crater's height by which it sinks in each step.
    private const float k_Share = 0.05f;

    private readonly Wait m_Pause = Wait.Seconds(0.5);

    protected override void OnEnabled() => StartRoutine(Sink());

    private IEnumerator<Wait?> Sink()
    {
        // The explosion sets the crater's size later in this frame.
        yield return Wait.EndOfFrame;
        var step = Object.LocalScale.Y * k_Share;
        while (Object.LocalScale.Y > step)
        {
            Object.LocalScale -= new Vector3(0, step, 0);
            yield return m_Pause;
        }
        Pool.Find(GameConsts.PoolSceneName)?.GiveBack(Object);
    }
}
