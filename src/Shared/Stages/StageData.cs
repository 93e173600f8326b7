using System.Text;

namespace Varno.Shared;

/// <summary>One stage file: everything that is placed in a stage, from left to right.</summary>
public sealed class StageData
{
    /// <summary>How far from the camera and every fighter things are switched on.</summary>
    public float fStageClipWidth;
    public List<StageGroupData> Datas = [];

    /// <summary>The text of a file that only the game reads: packed and under the shared key.</summary>
    public string ConvertJSON() => AesCrypto.Encode(Convert.ToBase64String(LZ4Helper.EncodeWithHeader(Encoding.UTF8.GetBytes(ToJson()))));

    /// <summary>The text of a file that people can read, too.</summary>
    public string ToJson() => JsonHelper.Serialize(this);

    /// <summary>Reads either form. Throws for a text that is neither.</summary>
    public static StageData LoadByJSONStr(string text)
    {
        string packed = AesCrypto.Decode(text);
        string json = packed.Length == 0 ? text : Encoding.UTF8.GetString(LZ4Helper.DecodeWithHeader(Convert.FromBase64String(packed)));
        return JsonHelper.Deserialize<StageData>(json) ?? throw new InvalidDataException("an empty stage file");
    }
}
