namespace Ironvale.Foundation;

/// <summary>Hides its object on televisions, or on devices without a touch screen, as its settings say.</summary>
public sealed class DisableByDevices : Component
{
    public bool m_disableOnTv { get; set; }
    public bool m_disableOnNoTouchScreen { get; set; }

    public bool IsDisable =>
        (m_disableOnTv && KvSystemInfo.IsTv()) || (m_disableOnNoTouchScreen && !KvSystemInfo.IsTouchSuported());

    protected override void OnEnabled()
    {
        if (IsDisable)
            Object.Active = false;
    }
}
