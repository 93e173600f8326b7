using System.Diagnostics.CodeAnalysis;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Varno.Shared;

/// <summary>
/// The one way to read and write JSON: saves, messages, stage files and lists all follow its rules. Members keep their names;
/// what a text lacks keeps the constructor's value; what it has too much is passed over.
/// </summary>
public static class JsonHelper
{
    private static readonly JsonSerializerOptions Options = Make(skipLoops: false);

    /// <summary>The public fields and properties as a text.</summary>
    public static string Serialize(object? value, JsonSerializerOptions? settings = null) =>
        JsonSerializer.Serialize(value, value?.GetType() ?? typeof(object), settings ?? Options);

    /// <summary>A new object from a text: null for an empty one, an exception for a malformed one.</summary>
    public static T? Deserialize<T>(string? text) => string.IsNullOrWhiteSpace(text) ? default : JsonSerializer.Deserialize<T>(text, Options);

    /// <inheritdoc cref="Deserialize{T}(string)"/>
    public static T? Deserialize<T>(ReadOnlySpan<byte> utf8) => utf8.IsEmpty ? default : JsonSerializer.Deserialize<T>(utf8, Options);

    /// <inheritdoc cref="Deserialize{T}(string)"/>
    public static object? Deserialize(string? text, Type type) => string.IsNullOrWhiteSpace(text) ? null : JsonSerializer.Deserialize(text, type, Options);

    /// <summary>The same, but false instead of an exception.</summary>
    public static bool TryDeserialize<T>(string? text, [NotNullWhen(true)] out T? value)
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
        Converters = { new EnumReader(), new AnyReader(), new Vector3Converter(plain: true) },
    };

    /// <summary>What is declared as any value comes back as the plain value that was written: a text, a number, yes or no.</summary>
    private sealed class AnyReader : JsonConverter<object>
    {
        public override object Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.String => reader.GetString()!,
            JsonTokenType.Number when reader.TryGetInt32(out int small) => small,
            JsonTokenType.Number when reader.TryGetInt64(out long large) => large,
            JsonTokenType.Number => reader.GetDouble(),
            JsonTokenType.True => true,
            JsonTokenType.False => false,
            _ => JsonElement.ParseValue(ref reader),
        };

        public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value, value.GetType(), options);
    }

    /// <summary>Enumerations travel as numbers, also as keys; some peers write their names.</summary>
    private sealed class EnumReader : JsonConverterFactory
    {
        private static readonly JsonStringEnumConverter Names = new();

        public override bool CanConvert(Type type) => type.IsEnum;

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type), options)!;

        private sealed class Of<T>(JsonSerializerOptions options) : JsonConverter<T> where T : struct, Enum
        {
            private readonly JsonConverter<T> _byNumber = JsonMetadataServices.GetEnumConverter<T>(options);
            private readonly JsonConverter<T> _byName = (JsonConverter<T>)Names.CreateConverter(typeof(T), options);

            public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                (reader.TokenType == JsonTokenType.String ? _byName : _byNumber).Read(ref reader, type, options);

            public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => _byNumber.Write(writer, value, options);

            public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
                Enum.TryParse(reader.GetString(), ignoreCase: true, out T value) ? value : throw new JsonException($"no value of {typeof(T).Name}");

            public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
                writer.WritePropertyName(value.ToString("D"));
        }
    }
}
