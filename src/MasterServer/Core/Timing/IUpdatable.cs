namespace Ironvale.MasterServer.Core.Timing;

/// <summary>Something that works once per frame without being a component, such as a socket.</summary>
public interface IUpdatable
{
    void Update();
}
