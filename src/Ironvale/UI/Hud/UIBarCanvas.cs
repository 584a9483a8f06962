using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Shows a bar over its object for a value that runs out, such as the time until a turret destroys itself.</summary>
public sealed class UIBarCanvas : Component
{
    private const double k_countInterval = 1;

    private SceneObject? m_Bar;
    private Slider? m_Slider;
    private Graphic? m_FillImage;

    /// <summary>The template of a canvas with a bar from 0 to 1.</summary>
    public Template? m_PrefabBar { get; set; }

    /// <summary>The parent of the bar, whose model also decides the bar's size; by default this object.</summary>
    public SceneObject? m_ParentBar { get; set; }

    /// <summary>Whether the bar adapts to the size of the model.</summary>
    public bool m_autoSize { get; set; } = true;

    /// <summary>The size of the bar relative to the model.</summary>
    public float m_SizeBar { get; set; } = 1.2f;

    public Color fullColor { get; set; } = new(0, 1, 0);

    /// <summary>
    /// The colour of an empty bar. A partly filled one has a mixture of this colour and <see cref="fullColor"/>.
    /// </summary>
    public Color zeroColor { get; set; } = new(1, 0, 0);

    /// <summary>The value from 0 to 1. Call <see cref="Initialize"/> before using it.</summary>
    public float value
    {
        get => m_Slider!.Value;
        set
        {
            m_Slider!.Value = value;
            SetColor();
        }
    }

    /// <summary>Shows the bar. The first call creates it.</summary>
    public void Initialize()
    {
        if (m_PrefabBar is null)
            return;
        if (m_Bar.IsAlive())
        {
            m_Bar.Active = true;
            return;
        }
        var parent = m_ParentBar ?? Object;
        m_Bar = m_PrefabBar.Make(parent);
        m_Slider = m_Bar.GetInTree<Slider>(includeInactive: true)!;
        m_FillImage = m_Slider.Fill!.Object.Require<Graphic>();
        if (m_autoSize)
            m_Bar.Require<UiRect>().FitModel(parent.GetInTree<MeshRenderer>(), m_SizeBar);
        SetColor();
    }

    public void Hide()
    {
        if (m_Bar.IsAlive())
            m_Bar.Active = false;
    }

    /// <summary>Lets the bar run out over a number of seconds, of which some may have passed already.</summary>
    public void CountDownBar(float seconds, float passed = 0)
    {
        StopAllRoutines();
        StartRoutine(CountDown(seconds, passed));
    }

    protected override void OnDestroyed() => m_Bar.Alive()?.Destroy();

    private IEnumerator<Wait?> CountDown(float seconds, float passed)
    {
        var begun = Clock.GameTime - passed;
        var interval = Wait.Seconds(k_countInterval);
        while (Clock.GameTime < begun + seconds)
        {
            value = (m_Slider!.Maximum - m_Slider.Minimum) * (float)(1 - (Clock.GameTime - begun) / seconds);
            yield return interval;
        }
    }

    private void SetColor()
    {
        var share = m_Slider!.Value / (m_Slider.Maximum - m_Slider.Minimum);
        m_FillImage!.Color = Color.Lerp(zeroColor, fullColor, Math.Clamp(share, 0, 1));
    }
}
