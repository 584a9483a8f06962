using Ironvale.Engine.Pooling;

namespace Ironvale.Combat.Damage;

/// <summary>Lets a crater sink into the ground, then gives it back to its pool.</summary>
public sealed class CraterHide : Component
{
    // Of its height, with each step.
    private const float k_Share = 0.05f;

    private readonly Wait m_Pause = Wait.Seconds(0.5);

    protected override void OnEnabled() => StartRoutine(Sink());

    private IEnumerator<Wait?> Sink()
    {
        // Whoever makes the crater sizes it in this frame.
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
