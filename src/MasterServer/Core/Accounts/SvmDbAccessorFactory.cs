namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>The databases of a master server. Each is stored under the interface through which it is used.</summary>
public sealed class SvmDbAccessorFactory
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SvmDbAccessorFactory));

    private readonly Dictionary<Type, object> _accessors = [];

    public void SetAccessor<T>(T accessor) where T : class
    {
        if (_accessors.ContainsKey(typeof(T)))
            Logger.Warn($"Database accessor of type {typeof(T)} was overwriten");
        _accessors[typeof(T)] = accessor;
    }

    public T? GetAccessor<T>() where T : class => _accessors.GetValueOrDefault(typeof(T)) as T;
}
