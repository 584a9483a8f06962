namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    private readonly Dictionary<string, float> parameters = [];

    public void Set(string parameter, float value) => parameters[parameter] = value;

    public void Set(string parameter, int value) => parameters[parameter] = value;

    public void Set(string parameter, bool value) => parameters[parameter] = value ? 1 : 0;

    /// <summary>0 until it is set.</summary>
    public float Number(string parameter) => parameters.GetValueOrDefault(parameter);

    public int Whole(string parameter) => (int)Number(parameter);

    public bool Is(string parameter) => Number(parameter) != 0;
}
