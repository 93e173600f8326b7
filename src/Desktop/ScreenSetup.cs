using System.Reflection;
using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Sets screens up by words, so that tours and the showroom can open any of them: each word is a value of the screen's Setup, stages, items and the player's own items go by their ids.</summary>
internal static class ScreenSetup
{
    static ScreenSetup()
    {
        TemplateValues.Register(id => int.TryParse(id, out int stage) ? Data.STAGE_TABLE_DICT.GetValueOrDefault(stage) : null);
        TemplateValues.Register(id => int.TryParse(id, out int item) ? Data.ITEM_TABLE_DICT.GetValueOrDefault(item) : null);
        TemplateValues.Register(id => int.TryParse(id, out int item) ? new List<NetRewardInfo> { new() { RewardType = (sbyte)RewardType.Item, RewardID = item, Amount = 5 } } : null);
        TemplateValues.Register(id => int.TryParse(id, out int item) ? Net.dicItem.GetValueOrDefault(item)?.netItemInfo : null);
    }

    /// <summary>Takes the shortest Setup that has room for all words.</summary>
    public static void Call(VarnoUIBase screen, IReadOnlyList<string> words)
    {
        foreach (MethodInfo setup in screen.GetType().GetMethods().Where(m => m.Name == "Setup" && m.DeclaringType != typeof(VarnoUIBase)).OrderBy(m => m.GetParameters().Length))
            if (Values(setup.GetParameters(), words) is { } values)
            {
                setup.Invoke(screen, BindingFlags.DoNotWrapExceptions, null, values, null);
                return;
            }
    }

    /// <summary>What is missing at the end is empty.</summary>
    private static object?[]? Values(ParameterInfo[] wanted, IReadOnlyList<string> words)
    {
        if (words.Count > wanted.Length) return null;
        var values = new object?[wanted.Length];
        for (int i = 0; i < wanted.Length; i++)
        {
            Type type = wanted[i].ParameterType;
            if (i >= words.Count) values[i] = type == typeof(string) ? "" : type.IsValueType ? Activator.CreateInstance(type) : null;
            else if (!TemplateValues.TryRead(words[i], type, out values[i])) return null;
        }
        return values;
    }
}
