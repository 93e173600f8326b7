using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Varno.Shared;

/// <summary>Writes the numbers of stage files short: three decimals, whole ones as numbers and all others as texts.</summary>
public sealed class FloatConverter : JsonConverter<float>
{
    private const int Precision = 3;

    public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => Read(ref reader);

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) => Write(writer, value);

    /// <summary>Reads either form.</summary>
    public static float Read(ref Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.String ? float.Parse(reader.GetString()!, CultureInfo.InvariantCulture) : reader.GetSingle();

    public static void Write(Utf8JsonWriter writer, float value)
    {
        decimal rounded = Math.Round((decimal)value, Precision, MidpointRounding.AwayFromZero);
        if (decimal.IsInteger(rounded)) writer.WriteNumberValue(decimal.Truncate(rounded));
        else writer.WriteStringValue(rounded.ToString("0.###", CultureInfo.InvariantCulture));
    }
}
