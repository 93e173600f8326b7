using System.Collections;
using System.Reflection;

namespace Varno.Game;

/// <summary>
/// Keeps the client's copy of the player in step with the server, by one rule: wherever an accepted answer holds a record about the player, that record replaces the cached one.
/// </summary>
public sealed class AnswerCache
{
    private const BindingFlags Fields = BindingFlags.Public | BindingFlags.Instance;

    private readonly List<(Type Record, Action<object> Keep)> _records = [];
    private readonly Dictionary<(Type Answer, string Field), Action<object>> _exceptions = [];
    private readonly Dictionary<Type, Action<object>> _first = [];
    /// <summary>What to do with each kind of answer, found once.</summary>
    private readonly Dictionary<Type, List<Action<object>>> _steps = [];

    /// <summary>Says where a kind of record is kept. Records of an answer are taken over in the order of these lines.</summary>
    public void On<TRecord>(Action<TRecord> keep) where TRecord : NetData
    {
        _records.Add((typeof(TRecord), record => keep((TRecord)record)));
        _steps.Clear();
    }

    /// <summary>Says what a field of one kind of answer means instead, as when a list holds what is gone. Without an action the field isn't kept.</summary>
    public void Except<TAnswer>(string field, Action<TAnswer>? instead = null) where TAnswer : VarnoGameResponse =>
        _exceptions.Add((typeof(TAnswer), field), answer => instead?.Invoke((TAnswer)answer));

    /// <summary>Runs before anything else of such an answer is taken over: it may hold whole lists, which leave nothing of the old ones.</summary>
    public void First<TAnswer>(Action<TAnswer> act) where TAnswer : VarnoGameResponse => _first.Add(typeof(TAnswer), answer => act((TAnswer)answer));

    /// <summary>Takes over everything that an answer, or a reward in it, tells about the player.</summary>
    public void Take(object answer)
    {
        if (!_steps.TryGetValue(answer.GetType(), out List<Action<object>>? steps)) _steps[answer.GetType()] = steps = StepsOf(answer.GetType());
        foreach (Action<object> step in steps) step(answer);
    }

    private List<Action<object>> StepsOf(Type type)
    {
        FieldInfo[] fields = type.GetFields(Fields);
        List<Action<object>> steps = _first.TryGetValue(type, out Action<object>? first) ? [first] : [];
        foreach ((Type record, Action<object> keep) in _records)
            foreach (FieldInfo f in fields)
                if (_exceptions.ContainsKey((type, f.Name))) continue;
                else if (f.FieldType == record) steps.Add(answer => { if (f.GetValue(answer) is { } one) keep(one); });
                else if (f.FieldType == typeof(List<>).MakeGenericType(record))
                    steps.Add(answer => { foreach (object one in f.GetValue(answer) as IEnumerable ?? Array.Empty<object>()) keep(one); });
        steps.AddRange(fields.Where(f => _exceptions.ContainsKey((type, f.Name))).Select(f => _exceptions[(type, f.Name)]));
        return steps;
    }
}
