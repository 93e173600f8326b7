using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Varno.Engine;

/// <summary>Turns the texts of templates and layouts into values of the fields that they are for.</summary>
public static class TemplateValues
{
    private delegate object? Reader(string text);

    [OutlivesReset("kinds of values are registered once")]
    private static readonly Dictionary<Type, Reader> Readers = new()
    {
        [typeof(string)] = t => t,
        [typeof(bool)] = t => t is "true" or "1" ? true : t is "false" or "0" ? false : null,
        [typeof(float)] = t => TextLine.TryNumber(t, out float f) ? f : null,
        [typeof(Color)] = t => Theme.TryColor(t, out Color c) || Color.TryParse(t, out c) ? c : null,
        [typeof(Sprite)] = t => Theme.Picture(t) ?? Pictures.Find(t),
        [typeof(Material)] = Shaders.Shared,
        [typeof(TextStyle)] = t => Theme.FindText(t),
        [typeof(AnimatorController)] = ModelLibrary.Controller,
        [typeof(Vector2)] = t => Numbers(t) is { Length: 1 or 2 } n ? new Vector2(n[0], n[^1]) : null,
        [typeof(Vector3)] = t => Numbers(t) is { Length: 3 } n ? new Vector3(n[0], n[1], n[2]) : null,
        [typeof(Vector4)] = t => Numbers(t) is { Length: 4 } n ? new Vector4(n[0], n[1], n[2], n[3]) : null,
        [typeof(Quaternion)] = t => Numbers(t) is { Length: 3 } n ? Rotations.Euler(n[0], n[1], n[2]) : null,
        [typeof(Rect)] = t => Numbers(t) is { Length: 4 } n ? new Rect(n[0], n[1], n[2], n[3]) : null,
        [typeof(Insets)] = t => Numbers(t) switch { { Length: 1 } n => Insets.All(n[0]), { Length: 4 } n => new Insets(n[0], n[1], n[2], n[3]), _ => null },
    };

    /// <summary>Registers how a type is read: a kind of number of the game's own, or assets by their names. Null means that the text is none.</summary>
    public static void Register<T>(Func<string, T?> read) where T : class => Readers[typeof(T)] = t => read(t);

    /// <summary>False when the text is no value of that type. Numbers stand apart by blanks or commas, the entries of a list by semicolons, or blanks if they have none inside.</summary>
    public static bool TryRead(string text, Type type, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (Readers.TryGetValue(type, out Reader? reader)) value = reader(text);
        else if (type.IsEnum) value = Enum.TryParse(type, text, ignoreCase: true, out object? e) ? e : null;
        else if (ElementOf(type) is { } element) value = ReadList(text, type, element);
        else if (Parser(type) is { } parser)
        {
            object?[] values = [text, CultureInfo.InvariantCulture, null];
            value = (bool)parser.Invoke(null, values)! ? values[2] : null;
        }
        else value = type.IsValueType ? ReadParts(text, type) : null;
        return value is not null;
    }

    /// <summary>What an array or list holds; null for anything else.</summary>
    internal static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType() : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    /// <summary>An array or list of these entries.</summary>
    internal static object NewList(Type type, Type element, IReadOnlyList<object?> entries)
    {
        IList list = type.IsArray ? Array.CreateInstance(element, entries.Count) : (IList)Activator.CreateInstance(type)!;
        for (int i = 0; i < entries.Count; i++)
            if (type.IsArray) list[i] = entries[i];
            else list.Add(entries[i]);
        return list;
    }

    private static object? ReadList(string text, Type type, Type element)
    {
        bool plain = element == typeof(string) || element == typeof(Sprite) || element == typeof(Color) || element.IsEnum || element.IsPrimitive;
        string[] words = text.Split(text.Contains(';') || !plain ? ';' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var entries = new object?[words.Length];
        for (int i = 0; i < words.Length; i++)
            if (!TryRead(words[i], element, out entries[i])) return null;
        return NewList(type, element, entries);
    }

    /// <summary>Whole numbers of all widths, and the game's own kinds of numbers.</summary>
    private static MethodInfo? Parser(Type type) => type.GetMethod("TryParse", BindingFlags.Public | BindingFlags.Static, [typeof(string), typeof(IFormatProvider), type.MakeByRefType()]);

    /// <summary>A small record, such as a set of colours: its parts in order, with semicolons between them.</summary>
    private static object? ReadParts(string text, Type type)
    {
        string[] words = text.Split(';', StringSplitOptions.TrimEntries);
        ParameterInfo[]? wanted = type.GetConstructors().Select(c => c.GetParameters()).FirstOrDefault(p => p.Length == words.Length);
        if (wanted is null) return null;
        var parts = new object?[words.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!TryRead(words[i], wanted[i].ParameterType, out parts[i])) return null;
        return Activator.CreateInstance(type, parts);
    }

    private static float[]? Numbers(string text)
    {
        string[] words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (int i = 0; i < numbers.Length; i++)
            if (!TextLine.TryNumber(words[i], out numbers[i])) return null;
        return numbers;
    }
}
