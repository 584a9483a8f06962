namespace Ironvale.Engine.Tweening;

/// <summary>
/// Changes values over time: one step after another, the whole as often as wished. A tween outlives its end and can be
/// played again; each change starts from the value it finds when its turn comes. It ends when its owner is destroyed.
/// </summary>
public sealed partial class Tween
{
    private static readonly List<Tween> Running = [];

    private readonly object owner;
    private readonly List<Step> steps = [];
    private bool onRealTime;
    private int passes = 1;
    private int passesDone;
    private int current;
    private double inStep;
    private double last;
    private bool isInside;
    private int starts;

    static Tween() => GameLoop.Resetting += Running.Clear;

    private Tween(object owner) => this.owner = owner;

    public bool IsPlaying { get; private set; }

    private bool IsPaused => isInside && owner.IsAlive();

    private double Now => onRealTime ? Clock.RealTime : Clock.GameTime;

    /// <summary>An empty tween that belongs to an object, a component or anything else by which it can be stopped.</summary>
    public static Tween Of(object owner) => new(owner);

    /// <summary>Stops everything that plays or pauses for this owner.</summary>
    public static void StopAll(object owner)
    {
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i].owner == owner)
                Running[i].Stop();
        }
    }

    /// <summary>Goes on while game time stands still.</summary>
    public Tween OnRealTime()
    {
        onRealTime = true;
        return this;
    }

    /// <summary>Plays all steps so many times, or without end.</summary>
    public Tween Loop(int times = 0)
    {
        passes = times;
        return this;
    }

    /// <summary>Starts, goes on after a pause, or plays again after the end.</summary>
    public Tween Play()
    {
        if (IsPlaying || steps.Count == 0)
            return this;
        if (current == steps.Count)
            Stop();
        IsPlaying = true;
        last = Now;
        if (!Running.Contains(this))
            Running.Add(this);
        return this;
    }

    public void Pause() => IsPlaying = false;

    public Tween Restart()
    {
        Stop();
        return Play();
    }

    /// <summary>
    /// Stops; played again, it begins anew. A hop or a shake leaves no trace, other changes stay as far as they came.
    /// </summary>
    public void Stop()
    {
        if (isInside)
            steps[current].Leave();
        IsPlaying = isInside = false;
        current = passesDone = 0;
        inStep = 0;
        starts++;
    }

    /// <summary>Stops with every value where the last step would have left it, and makes the calls on the way.</summary>
    public void Finish()
    {
        var start = starts;
        IsPlaying = false;
        while (current < steps.Count && start == starts)
            EndStep();
    }

    internal static void AdvanceAll()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            try
            {
                tween.Advance();
            }
            catch (Exception e)
            {
                Log.Exception(e, tween.owner);
                tween.IsPlaying = false;
            }
        }
        Running.RemoveAll(static tween => !tween.IsPlaying && !tween.IsPaused);
    }

    private void Advance()
    {
        if (!owner.IsAlive())
            IsPlaying = false;
        if (!IsPlaying)
            return;
        inStep += Now - last;
        last = Now;
        // A call on the way may stop this tween or start it anew.
        for (var start = starts; IsPlaying && start == starts;)
        {
            var step = steps[current];
            if (inStep < step.Seconds)
            {
                Show(step, (float)(inStep / step.Seconds));
                return;
            }
            inStep -= step.Seconds;
            EndStep();
            if (start == starts && current == steps.Count && !NextPass())
                return;
        }
    }

    private void Show(Step step, float t)
    {
        if (!isInside)
            step.Enter();
        isInside = true;
        step.Show(t);
    }

    private void EndStep()
    {
        var step = steps[current];
        if (!isInside)
            step.Enter();
        isInside = false;
        current++;
        step.Show(1);
    }

    /// <summary>False when this was the last pass, or when the next one has to wait because it takes no time.</summary>
    private bool NextPass()
    {
        passesDone++;
        IsPlaying = passes <= 0 || passesDone < passes;
        if (!IsPlaying)
            return false;
        current = 0;
        return steps.Exists(static step => step.Seconds > 0);
    }
}
