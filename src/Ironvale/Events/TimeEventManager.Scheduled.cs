using Ironvale.Profile;
using RemoteTime = Ironvale.Net.NetworkUtil.RemoteTime;

namespace Ironvale.Events;

public sealed partial class TimeEventManager
{
    private List<TimedEvent> m_ScheduleEvents = [];
    private bool m_savedata;
    private bool m_isInit;

    /// <summary>Whether the events that fell due while the program was closed have been posted.</summary>
    public static bool isInit => InstanceExists && Instance.m_isInit;

    /// <summary>
    /// Posts an event once, after a number of milliseconds; its payload is the number of milliseconds that have really passed. A
    /// negative number posts it at the next start of the program, with -1 as payload. With 0, it is only posted by
    /// <see cref="PostScheduleNotification"/>. Scheduling an event again starts its time anew.
    /// </summary>
    public static void ScheduleEvent(string eventName, int milliseconds)
    {
        if (!InstanceExists)
            return;
        var scheduled = new TimedEvent
        {
            Event = eventName,
            timeToExecute = milliseconds,
            remoteDate = RemoteTime.GetRemoteTime(),
            tickCount = KvSystemInfo.TickCount(),
        };
        var index = Instance.IndexOf(eventName);
        if (index < 0)
            Instance.m_ScheduleEvents.Add(scheduled);
        else
            Instance.m_ScheduleEvents[index] = scheduled;
        Instance.SaveScheduleEvents();
    }

    public static bool ExistsScheduleEvent(string eventName) => InstanceExists && Instance.IndexOf(eventName) >= 0;

    /// <summary>The waiting event of that name, or an empty record.</summary>
    public static TimedEvent GetScheduleEvent(string eventName) =>
        ExistsScheduleEvent(eventName) ? Instance!.m_ScheduleEvents[Instance.IndexOf(eventName)] : default;

    public static void RemoveScheduleEvent(string eventName)
    {
        if (ExistsScheduleEvent(eventName))
            Instance!.Take(Instance.IndexOf(eventName));
    }

    /// <summary>Posts a waiting event now; its payload is the milliseconds that have passed so far.</summary>
    public static void PostScheduleNotification(string eventName)
    {
        if (ExistsScheduleEvent(eventName))
            PostNotification(eventName, getEventTime(Instance!.Take(Instance.IndexOf(eventName))));
    }

    protected override void OnFirstFrame()
    {
        LoadEvents();
        fireInitEvents();
        StartRoutine(coFireEvents());
    }

    /// <summary>
    /// Milliseconds since the event was scheduled: by the time server if it was reachable both then and now, else by the clock
    /// that counts from the device's start.
    /// </summary>
    private static double getEventTime(in TimedEvent scheduled)
    {
        if (RemoteTime.init && HasDate(scheduled))
            return (RemoteTime.GetRemoteTime() - scheduled.remoteDate).TotalMilliseconds;
        var now = (uint)KvSystemInfo.TickCount();
        var then = (uint)scheduled.tickCount;
        return now > then ? now - then : 0;
    }

    // The first day of 1900 stands for an unknown date. A change of the time zone between saving and loading can move it by a
    // day, so only the year is compared.
    private static bool HasDate(in TimedEvent scheduled) => scheduled.remoteDate.Year > 1900;

    private void LoadEvents()
    {
        if (!PlayerDataManager.InstanceExists)
            return;
        m_ScheduleEvents = PlayerDataManager.Instance.GetPersistentEvents();
        PlayerDataManager.Instance.onSaveData += _ => m_savedata = false;
        for (var i = 0; i < m_ScheduleEvents.Count; i++)
        {
            var scheduled = m_ScheduleEvents[i];
            var now = KvSystemInfo.TickCount();
            if ((uint)now >= (uint)scheduled.tickCount)
                continue;
            // The device was restarted after the event was scheduled, so the old tick can't be compared with the present one.
            scheduled.tickCount = now;
            if (!HasDate(scheduled))
                scheduled.remoteDate = RemoteTime.GetRemoteTime();
            m_ScheduleEvents[i] = scheduled;
            SaveScheduleEvents();
        }
    }

    private void fireInitEvents() => Post(static scheduled => scheduled.timeToExecute < 0, static _ => GameConsts.k_ON_INIT);

    private IEnumerator<Wait?> coFireEvents()
    {
        var since = Clock.GameTime;
        while (!RemoteTime.init && Clock.GameTime - since <= 60)
            yield return null;
        var pause = Wait.Seconds(2);
        while (true)
        {
            fireEvents();
            CheckSave();
            m_isInit = true;
            yield return pause;
        }
    }

    private void fireEvents() => Post(
        static scheduled => scheduled.timeToExecute > 0 && getEventTime(scheduled) > scheduled.timeToExecute,
        static scheduled => getEventTime(scheduled));

    private void Post(Predicate<TimedEvent> isDue, Func<TimedEvent, object> payload)
    {
        for (var i = m_ScheduleEvents.Count - 1; i >= 0; i--)
        {
            // A listener may have removed events that this loop has not reached yet.
            if (i >= m_ScheduleEvents.Count || !isDue(m_ScheduleEvents[i]))
                continue;
            var due = Take(i);
            PostNotification(due.Event!, payload(due));
        }
    }

    private TimedEvent Take(int index)
    {
        var taken = m_ScheduleEvents[index];
        m_ScheduleEvents.RemoveAt(index);
        SaveScheduleEvents();
        return taken;
    }

    private int IndexOf(string eventName) => m_ScheduleEvents.FindIndex(scheduled => scheduled.Event == eventName);

    private void SaveScheduleEvents()
    {
        if (!PlayerDataManager.InstanceExists)
            return;
        PlayerDataManager.Instance.SavePersistentEvents(m_ScheduleEvents);
        m_savedata = true;
    }

    // Each save of the player's data includes the events. This method saves the data if there are unsaved events and the last
    // save was more than ten minutes ago.
    private void CheckSave()
    {
        const double longestUnsaved = 600;
        if (!m_savedata || !PlayerDataManager.InstanceExists
            || Clock.GameTime - PlayerDataManager.Instance.lastSave <= longestUnsaved)
            return;
        m_savedata = false;
        PlayerDataManager.Instance.SaveDataAsync();
    }
}
