namespace Ironvale.UI.Hud;

/// <summary>The place of the panel that will show how a level of the campaign went. So far nothing is shown.</summary>
public sealed class UILevelEndPanel : Component
{
    /// <summary>Seconds until it shows anything.</summary>
    [NotAuthored] public float showDalay { get; set; }

    /// <summary>Called when the program starts.</summary>
    public static void InitListener() { }

    /// <summary>Called a little later: has a video offered for playing on, now and then.</summary>
    public static void ScheduleEvent() { }
}
