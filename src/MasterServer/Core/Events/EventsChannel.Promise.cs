namespace Ironvale.MasterServer.Core.Events;

public sealed partial class EventsChannel
{
    /// <summary>A result that is set once, possibly later.</summary>
    public sealed class Promise(int eventId)
    {
        public event Action<Promise>? OnDone;

        /// <remarks>A fixed name that nothing uses.</remarks>
        public int EventId { get; } = eventId;

        public bool IsFinished { get; private set; }

        public object? Result { get; private set; }

        /// <summary>Calls back when there is a result, immediately if there already is one.</summary>
        public void Subscribe(Action<Promise> callback)
        {
            if (IsFinished)
                callback(this);
            else
                OnDone += callback;
        }

        /// <summary>Sets the result. Further calls are ignored.</summary>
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
