namespace Ironvale.Services;

/// <summary>The place of the videos that players may watch for a reward. So far nothing is offered.</summary>
public static class AdManager
{
    /// <summary>Called when the program starts.</summary>
    public static void InitListener() { }

    /// <summary>Called a little later: has a video offered now and then.</summary>
    public static void ScheduleEvent() { }
}
