using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Varno.Bench;

/// <summary>Reads the answer that brings a large crew at the login, beside its cipher, its compression and the JSON library alone.</summary>
internal sealed class Answers : Benchmark
{
    private const int Heroes = 200, Items = 3000;

    private static readonly JsonSerializerOptions Plain = new() { IncludeFields = true };

    public override void Run()
    {
        var crew = new LoginRetrieveCollector1Res
        {
            CharacterList = [.. Enumerable.Range(1, Heroes).Select(id => new NetCharacterInfo { CharacterID = id, State = 1 })],
            CharacterSkillList = [.. Enumerable.Range(1, Heroes * 8).Select(id => new NetCharacterSkillInfo { CharacterID = id / 8, Slot = (sbyte)(id % 8), Level = 1 })],
            ItemList = [.. Enumerable.Range(1, Items).Select(id => new NetItemInfo { ItemID = id, Stack = id * 7 })],
        };
        byte[] answer = LZ4Helper.EncodeWithoutHeader(Encoding.ASCII.GetBytes(AesCrypto.Encode(JsonHelper.Serialize(crew))));
        LoginRetrieveCollector1Res? read = null, bare = null;
        Compare($"a login answer of {answer.Length / 1024} KB", () => read = JsonHelper.Deserialize<LoginRetrieveCollector1Res>(AesCrypto.Decode(Encoding.ASCII.GetString(LZ4Helper.DecodeWithoutHeader(answer)))),
            () => bare = Bare(answer), 10);
        if (read!.ItemList[^1].Stack != bare!.ItemList[^1].Stack) throw new InvalidOperationException("the two readers differ");
    }

    private static LoginRetrieveCollector1Res Bare(byte[] answer)
    {
        byte[] text = LZ4Helper.DecodeWithoutHeader(answer);
        using var aes = Aes.Create();
        (aes.Key, aes.IV) = (Encoding.ASCII.GetBytes(CodecSettings.EncryptKey), Encoding.ASCII.GetBytes(CodecSettings.Iv));
        return JsonSerializer.Deserialize<LoginRetrieveCollector1Res>(aes.DecryptCbc(Convert.FromBase64String(Encoding.ASCII.GetString(text)), aes.IV), Plain)!;
    }
}
