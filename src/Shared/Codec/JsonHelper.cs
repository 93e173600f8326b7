using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>The one way to read and write JSON: saves, messages, stage files and lists all follow its rules. Members keep their names; what a text lacks keeps the constructor's value; what it has too much is passed over.</summary>
public static class JsonHelper
{
    private static readonly JsonSerializerOptions Options = Make(skipLoops: false);
    private static readonly JsonSerializerOptions LoopOptions = Make(skipLoops: true);

    /// <summary>The public fields and properties as a text.</summary>
    public static string Serialize(object? value) => JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object), Options);

    /// <summary>The same for objects that refer to each other in circles.</summary>
    public static string SerializeIgnoringLoops(object? value) => JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object), LoopOptions);

    /// <summary>A new object from a text: null for an empty one, an exception for a malformed one.</summary>
    public static T? Deserialize<T>(string? text) => string.IsNullOrWhiteSpace(text) ? default : JsonSerializer.Deserialize<T>(text, Options);

    /// <inheritdoc cref="Deserialize{T}(string)"/>
    public static T? Deserialize<T>(ReadOnlySpan<byte> utf8) => utf8.IsEmpty ? default : JsonSerializer.Deserialize<T>(utf8, Options);

    /// <inheritdoc cref="Deserialize{T}(string)"/>
    public static object? Deserialize(string? text, Type type) => string.IsNullOrWhiteSpace(text) ? null : JsonSerializer.Deserialize(text, type, Options);

    /// <summary>The same, without an exception.</summary>
    public static bool TryDeserialize<T>(string? text, out T? value)
    {
        try { value = Deserialize<T>(text); }
        catch (Exception e) when (e is JsonException or NotSupportedException) { value = default; }
        return value is not null;
    }

    private static JsonSerializerOptions Make(bool skipLoops) => new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        IgnoreReadOnlyFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
        ReferenceHandler = skipLoops ? ReferenceHandler.IgnoreCycles : null,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new EnumReader() },
    };

    /// <summary>Enumerations travel as numbers; some peers write their names.</summary>
    private sealed class EnumReader : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsEnum;
        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

        private sealed class Of<T> : JsonConverter<T> where T : struct, Enum
        {
            private static readonly Type Under = Enum.GetUnderlyingType(typeof(T));

            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
            {
                if (reader.TokenType == JsonTokenType.Number) return (T)Enum.ToObject(typeof(T), reader.GetInt64());
                return reader.TokenType == JsonTokenType.String && Enum.TryParse(reader.GetString(), ignoreCase: true, out T value) ? value
                    : throw new JsonException($"no value of {typeof(T).Name}");
            }

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
            {
                if (Under == typeof(ulong)) writer.WriteNumberValue(Convert.ToUInt64(value));
                else writer.WriteNumberValue(Convert.ToInt64(value));
            }

            public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Enum.Parse<T>(reader.GetString()!, ignoreCase: true);

            public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WritePropertyName(value.ToString("D"));
        }
    }
}
