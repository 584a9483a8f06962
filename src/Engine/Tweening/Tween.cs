namespace Ironvale.Engine.Tweening;

/// <summary>
/// Changes values over time, in a sequence of steps that can be repeated. A tween can be played again after its end. Each
/// change starts from the value that it finds when its step begins. The tween ends when its owner is destroyed.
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

    /// <summary>
    /// Creates an empty tween. The owner may be any object; with <see cref="StopAll"/>, all its tweens can be stopped.
    /// </summary>
    public static Tween Of(object owner) => new(owner);

    /// <summary>Stops all playing and paused tweens of an owner.</summary>
    public static void StopAll(object owner)
    {
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i].owner == owner)
                Running[i].Stop();
        }
    }

    /// <summary>Uses real time, so that the tween also runs while game time stands still.</summary>
    public Tween OnRealTime()
    {
        onRealTime = true;
        return this;
    }

    /// <summary>Plays all steps this many times in all, or endlessly if the number is 0.</summary>
    public Tween Loop(int times = 0)
    {
        passes = times;
        return this;
    }

    /// <summary>Starts the tween, resumes it after a pause, or plays it again after its end.</summary>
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
    /// Stops the tween; playing it again starts from the beginning. A hop or shake returns to its original value, other
    /// changes stay as they are.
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

    /// <summary>
    /// Ends the tween immediately: the rest of the current pass is done at once, including the calls of its functions.
    /// </summary>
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
        // A step may call a function that stops or restarts this tween.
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

    /// <summary>
    /// Starts the next pass. Returns false if there is none, or if the steps take no time, so that the next pass must
    /// wait for the next frame.
    /// </summary>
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
