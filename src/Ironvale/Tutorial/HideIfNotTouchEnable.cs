using Ironvale.Combat.Control;
using Ironvale.Match;

namespace Ironvale.Tutorial;

/// <summary>
/// Hides its object when the player doesn't drive with the touch screen. The object stays hidden until it is activated again.
/// </summary>
public sealed class HideIfNotTouchEnable : Component
{
    private const double k_interval = 0.2;

    protected override void OnEnabled() => StartRoutine(Check());

    private IEnumerator<Wait?> Check()
    {
        var interval = Wait.Seconds(k_interval);
        while (GameManager.s_Tanks.Count == 0)
            yield return interval;
        var input = GameManager.s_Tanks[0].m_Instance.Get<MyInput>();
        while (input.IsAlive())
        {
            yield return interval;
            Object.Active = input.activeInputMethod == ActiveInputMethod.Touch;
        }
    }
}
