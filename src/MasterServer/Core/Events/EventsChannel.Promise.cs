namespace Ironvale.MasterServer.Core.Events;

public sealed partial class EventsChannel
{
    /// <summary>A result that comes at once or later, once.</summary>
    public sealed class Promise(int eventId)
    {
        public event Action<Promise>? OnDone;

        public int EventId { get; } = eventId;

        public bool IsFinished { get; private set; }

        public object? Result { get; private set; }

        /// <summary>Called at once when the result is already there.</summary>
        public void Subscribe(Action<Promise> callback)
        {
            if (IsFinished)
                callback(this);
            else
                OnDone += callback;
        }

        /// <summary>Only the first call counts.</summary>
        public void Finish(object? result)
        {
            if (IsFinished)
                return;
            IsFinished = true;
            Result = result;
            OnDone?.Invoke(this);
            OnDone = null;
        }
    }
}
