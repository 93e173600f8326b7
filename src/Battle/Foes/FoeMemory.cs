using System.Collections.Concurrent;
using System.Reflection;

namespace Varno.Battle;

/// <summary>Marks a tick at which something happens. Each device counts its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TickAttribute : Attribute;

/// <summary>What a foe's own class remembers in plain fields: where it goes, what it has done, how often it still will. Whoever comes back hears it all, without the class naming any.</summary>
internal static class FoeMemory
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [OutlivesReset("classes have the same fields in every game")]
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = [];

    private static int Frame => GameLogicUpdateManager.GameFrame;

    /// <summary>Returns what brings all of it back once the foe has begun something, which may change it.</summary>
    public static Action Pass(PhasedEnemy foe, StateText state)
    {
        List<(FieldInfo Field, object Value)> told = [];
        foreach (FieldInfo field in Known.GetOrAdd(foe.GetType(), Find))
        {
            object now = field.GetValue(foe) switch
            {
                int tick when field.IsDefined(typeof(TickAttribute)) => Frame + state.Pass(tick - Frame),
                int number => state.Pass(number),
                float number => state.Pass(number),
                bool isSo => state.Pass(isSo),
                Vector3 place => state.Pass(place),
                Vector3[] way => PassAll(way, state, state.Pass),
                int[] counts => PassAll(counts, state, state.Pass),
                var one => Enum.ToObject(field.FieldType, state.Pass(Convert.ToInt32(one, System.Globalization.CultureInfo.InvariantCulture))),
            };
            if (state.IsTold) told.Add((field, now));
        }
        Remember();
        return Remember;

        void Remember() => told.ForEach(one => one.Field.SetValue(foe, one.Value));
    }

    private static T[] PassAll<T>(T[] own, StateText state, Func<T, T> pass) where T : struct
    {
        var all = new T[state.Count(own.Length)];
        for (int i = 0; i < all.Length; i++) all[i] = pass(i < own.Length ? own[i] : default);
        return all;
    }

    /// <summary>The base classes tell theirs themselves.</summary>
    private static FieldInfo[] Find(Type foe)
    {
        List<FieldInfo> found = [];
        for (Type type = foe; type.Assembly != typeof(PhasedEnemy).Assembly; type = type.BaseType!)
            found.AddRange(type.GetFields(Own).Where(field => (!field.IsInitOnly || field.FieldType.IsArray) && !field.Name.StartsWith('<') && IsPlain(field.FieldType)));
        return [.. found.OrderBy(field => field.DeclaringType!.Name, StringComparer.Ordinal).ThenBy(field => field.Name, StringComparer.Ordinal)];
    }

    private static bool IsPlain(Type type) => type.IsEnum || type == typeof(int) || type == typeof(float) || type == typeof(bool) || type == typeof(Vector3) || type == typeof(Vector3[]) || type == typeof(int[]);
}
