using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Varno.Battle;

/// <summary>Marks a tick at which something happens. Each device counts its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TickAttribute : Attribute;

/// <summary>
/// What a foe's own classes remember: where it goes, what it has done, how often it still will, and who is with it. Whoever comes back hears it all, without the class naming any.
/// Told are numbers, places, words, foes, heroes and shots that wait somewhere, and whatever is made of them. Other shots, effects and parts of the model aren't.
/// </summary>
internal sealed class FoeMemory(PhasedEnemy foe, StateText state)
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [OutlivesReset("classes have the same fields in every game")]
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = [];

    private static int Frame => GameLogicUpdateManager.GameFrame;

    /// <summary>Returns what brings all of it back: once the foe has begun something, which may change it, and again when all whom it knows are there.</summary>
    public static Action Pass(PhasedEnemy foe, StateText state) => new FoeMemory(foe, state).PassFields(foe);

    /// <summary>What it has marked for a tick comes so many later.</summary>
    public static void Delay(PhasedEnemy foe, int ticks)
    {
        foreach (FieldInfo field in Known.GetOrAdd(foe.GetType(), Find))
            if (field.IsDefined(typeof(TickAttribute))) field.SetValue(foe, (int)field.GetValue(foe)! + ticks);
    }

    /// <summary>What it remembers now, field by field.</summary>
    public static string[] Of(PhasedEnemy foe) => [.. Known.GetOrAdd(foe.GetType(), Find).Select(field =>
    {
        var one = new StateText();
        new FoeMemory(foe, one).PassField(foe, field);
        return one.ToString();
    })];

    /// <summary>Passes only what has changed since then.</summary>
    public static void PassChanges(PhasedEnemy foe, StateText state, string[] before)
    {
        string[] now = state.IsTold ? [] : Of(foe);
        int[] changed = [.. Enumerable.Range(0, now.Length).Where(i => now[i] != before[i])];
        FieldInfo[] fields = Known.GetOrAdd(foe.GetType(), Find);
        for (int i = 0, count = state.Count(changed.Length); i < count; i++)
        {
            Action take = new FoeMemory(foe, state).PassField(foe, fields[state.Pass(changed.ElementAtOrDefault(i))]);
            if (state.IsTold) take();
        }
    }

    private Action PassFields(object whose)
    {
        Action[] told = [.. Known.GetOrAdd(whose.GetType(), Find).Select(field => PassField(whose, field))];
        return () => Array.ForEach(told, static one => one());
    }

    private Action PassField(object whose, FieldInfo field)
    {
        object? now = field.GetValue(whose);
        if (field.IsDefined(typeof(TickAttribute)))
        {
            int tick = Frame + state.Pass((int)now! - Frame);
            return () => field.SetValue(whose, tick);
        }
        if (IsForGood(field)) return PassInside(now!);
        Func<object?> value = PassValue(field.FieldType, now);
        return () => field.SetValue(whose, value());
    }

    /// <summary>An object that its owner keeps for good: what is in it changes.</summary>
    private Action PassInside(object one)
    {
        switch (one)
        {
            case VarnoTimer timer: return PassTimer(timer);
            case Array all:
                Func<object?>[] values = PassAll(all.GetType().GetElementType()!, all);
                return () => { for (int i = 0; i < Math.Min(all.Length, values.Length); i++) all.SetValue(values[i](), i); };
            case ICollection many: return PassMany(many);
            default: return PassFields(one);
        }
    }

    private Action PassMany(ICollection many)
    {
        Type type = many.GetType();
        Func<object?>[][] columns = [.. type.GetGenericArguments().Select((item, i) => PassAll(item, many is IDictionary pairs ? i == 0 ? pairs.Keys : pairs.Values : many))];
        MethodInfo clear = type.GetMethod("Clear")!, add = type.GetMethod(many is IList or IDictionary ? "Add" : "Enqueue")!;
        return () =>
        {
            clear.Invoke(many, null);
            for (int i = 0; i < columns[0].Length; i++)
            {
                object?[] one = [.. columns.Select(column => column[i]())];
                // Whoever has fallen is in no list any more.
                if (!Array.Exists(one, IsGone)) add.Invoke(many, one);
            }
        };
    }

    private Func<object?>[] PassAll(Type type, ICollection all)
    {
        object?[] now = [.. all.Cast<object?>()];
        var told = new Func<object?>[state.Count(now.Length)];
        for (int i = 0; i < told.Length; i++) told[i] = PassValue(type, now.ElementAtOrDefault(i));
        return told;
    }

    private Action PassTimer(VarnoTimer timer)
    {
        (bool runs, int since) = (state.Pass(timer.IsStarted()), state.Pass((int)timer.GetMillisecond()));
        return () =>
        {
            if (runs) timer.TimerStart();
            else timer.TimerStop();
            timer.SetMillisecondsOffset(since);
        };
    }

    private Func<object?> PassValue(Type type, object? now)
    {
        if (IsSomebody(type))
        {
            string id = state.Pass((now as StageObjBase)?.sNetSerialID ?? "");
            return () => id.Length > 0 && StageUpdate.GetSOBByNetSerialID(id) is { } one && type.IsInstanceOfType(one) ? one : null;
        }
        if (type == typeof(LocateBullet))
        {
            LocateBullet[] waiting = foe.Weapons.Waiting;
            LocateBullet? shot = waiting.ElementAtOrDefault(state.Pass(Array.IndexOf(waiting, now as LocateBullet)));
            return () => shot;
        }
        if (type.IsArray)
        {
            Func<object?>[] told = PassAll(type.GetElementType()!, now as Array ?? Array.Empty<object>());
            return () =>
            {
                var all = Array.CreateInstance(type.GetElementType()!, told.Length);
                for (int i = 0; i < told.Length; i++) all.SetValue(told[i](), i);
                return all;
            };
        }
        if (Nullable.GetUnderlyingType(type) is { } plain) return state.Pass(now is not null) ? PassValue(plain, now) : static () => null;
        if (type.IsEnum || type.IsPrimitive || type == typeof(string))
        {
            string text = state.Pass(Convert.ToString(type.IsEnum ? Convert.ToInt64(now ?? 0, CultureInfo.InvariantCulture) : now, CultureInfo.InvariantCulture) ?? "");
            object value = type.IsEnum ? Enum.ToObject(type, long.Parse(text, CultureInfo.InvariantCulture)) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
            if (value is float and not (> float.NegativeInfinity and < float.PositiveInfinity)) throw new FormatException("no number of a battle is endless");
            return () => value;
        }
        object whole = now ?? RuntimeHelpers.GetUninitializedObject(type);
        Action fill = PassFields(whole);
        return () =>
        {
            fill();
            return whole;
        };
    }

    /// <summary>All foes have their bases tell what those keep; they themselves begin above them.</summary>
    private static FieldInfo[] Find(Type whose)
    {
        List<FieldInfo> found = [];
        for (Type? type = whose; type is not null && type != typeof(PhasedEnemy) && type != typeof(object); type = type.BaseType)
            found.AddRange(type.GetFields(Own).Where(field => IsKept(field, type) && (IsForGood(field) ? IsInside(field.FieldType) : IsValue(field.FieldType))));
        return [.. found.OrderBy(field => field.DeclaringType!.Name, StringComparer.Ordinal).ThenBy(field => field.Name, StringComparer.Ordinal)];
    }

    private static bool IsForGood(FieldInfo field) => field.IsInitOnly && !field.DeclaringType!.IsValueType;

    /// <summary>A property that does more than keep its value isn't told: whoever begins the same does the same.</summary>
    private static bool IsKept(FieldInfo field, Type type)
    {
        if (!field.Name.StartsWith('<')) return !field.IsDefined(typeof(TemplateFieldAttribute));
        return type.GetProperty(field.Name[1..field.Name.IndexOf('>')], Own) is { } property && property.GetAccessors(nonPublic: true).All(static one => one.IsDefined(typeof(CompilerGeneratedAttribute)));
    }

    private static bool IsSomebody(Type type) => type.IsAssignableTo(typeof(EnemyControllerBase)) || type.IsAssignableTo(typeof(VarnoCharacter)) || type.IsInterface && type.Namespace!.StartsWith("Varno.Content", StringComparison.Ordinal);

    private static bool IsGone(object? one) => one is null || one is ITuple several && Enumerable.Range(0, several.Length).Any(i => several[i] is null);

    private static bool IsValue(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(LocateBullet) || IsSomebody(type) || type.IsArray && IsValue(type.GetElementType()!)
        || type.IsValueType && type.GetFields(Own).All(static field => IsValue(field.FieldType));

    private static bool IsInside(Type type)
    {
        if (type == typeof(VarnoTimer)) return true;
        if (type.IsValueType || type == typeof(string)) return false;
        if (type.IsArray) return IsValue(type.GetElementType()!);
        if (type.IsAssignableTo(typeof(ICollection))) return type.IsGenericType && type.GetGenericArguments().All(IsValue);
        return !type.IsAssignableTo(typeof(EngineObject)) && !type.IsAssignableTo(typeof(Delegate)) && type.Assembly.GetName().Name!.StartsWith("Varno.", StringComparison.Ordinal);
    }
}
