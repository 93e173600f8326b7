using System.Collections;
using System.Reflection;

namespace Varno.Game.Tests;

public sealed class AnswerCacheTests : EngineFixture
{
    [Fact]
    public void Records_replace_the_cached_ones_wherever_an_answer_holds_them()
    {
        Net.Cache.Take(new WeaponUnlockRes
        {
            WeaponInfo = new() { WeaponID = 7, Exp = 1 }, WeaponExpertList = [new() { WeaponID = 7, ExpertType = 1, ExpertLevel = 2 }], ItemList = [new() { ItemID = 1, Stack = 50 }],
        });
        Net.Cache.Take(new ReceiveMissionRewardRes
        {
            PlayerInfo = new() { Nickname = "Umi" }, MissionProgressList = [new() { CounterID = 9, Count = 3 }],
            RewardEntities = new() { ItemList = [new() { ItemID = 1, Stack = 80 }], WeaponList = [new() { WeaponID = 7, Exp = 5 }], CharacterList = [new() { CharacterID = 2 }] },
        });
        Assert.Equal((80, 5, 2, "Umi", 3), (Net.dicItem[1].netItemInfo!.Stack, Net.dicWeapon[7].netInfo!.Exp, Net.dicWeapon[7].netExpertInfos![0].ExpertLevel,
            Net.playerInfo.netPlayerInfo!.Nickname, Net.dicMissionProgress[9].netMissionProgressInfo!.Count));
        Assert.True(Net.dicCharacter.ContainsKey(2));

        // An answer that leaves the player out leaves the player as they were.
        Net.Cache.Take(new WeaponWieldRes());
        Assert.Equal("Umi", Net.playerInfo.netPlayerInfo.Nickname);
    }

    private const BindingFlags Fields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    private sealed class Told<T> { public List<T> Records = []; }

    /// <summary>The value that may change without making it another record: the last one, but for these. Some are nothing but names.</summary>
    private static readonly Dictionary<Type, string> Changes = new()
    {
        [typeof(NetExtraSystemContext)] = nameof(NetExtraSystemContext.Context), [typeof(NetCharacterSkinInfo)] = "", [typeof(NetStageSecretInfo)] = "", [typeof(NetGalleryInfo)] = "",
    };

    [Fact]
    public void Each_kind_of_record_replaces_its_like()
    {
        var kept = new List<Type>();
        // A level or skill comes after what it belongs to.
        foreach (Type kind in typeof(NetData).Assembly.GetTypes().Where(t => t.BaseType == typeof(NetData)).OrderBy(t => t.Name.Length))
        {
            // Draws of a shared kiln are counted, not told apart; their list comes whole.
            if (kind == typeof(NetMultiPlayerGachaInfo)) continue;
            object first = Record(kind, 1), second = Record(kind, 2);
            foreach (object record in new[] { first, second }) Net.Cache.Take(Answer(kind, record));
            object[] held = [.. typeof(PlayerNetManager).GetFields().Where(f => !f.IsStatic).SelectMany(f => Held(f.GetValue(Net))).Where(r => r.GetType() == kind).Distinct()];
            if (held.Length == 0) continue;
            kept.Add(kind);
            Assert.Equal(JsonHelper.Serialize(second), string.Join(" and ", held.Select(r => JsonHelper.Serialize(r))));
        }
        Assert.True(kept.Count > 35, $"only {kept.Count} kinds are kept");
    }

    private static object Answer(Type kind, object record)
    {
        object answer = Activator.CreateInstance(typeof(Told<>).MakeGenericType(kind))!;
        ((IList)answer.GetType().GetField("Records")!.GetValue(answer)!).Add(record);
        return answer;
    }

    private static object Record(Type kind, int last)
    {
        object record = Activator.CreateInstance(kind)!;
        FieldInfo[] fields = kind.GetFields();
        foreach (FieldInfo f in fields)
        {
            int value = f.Name == Changes.GetValueOrDefault(kind, fields[^1].Name) ? last : 1;
            if (f.FieldType == typeof(string)) f.SetValue(record, $"{value}");
            else if (f.FieldType.IsPrimitive) f.SetValue(record, Convert.ChangeType(value, f.FieldType));
        }
        return record;
    }

    /// <summary>All records that a part of the cache holds.</summary>
    private static IEnumerable<object> Held(object? part) => part switch
    {
        null or string => [],
        NetData record => [record],
        IDictionary map => map.Values.Cast<object?>().SelectMany(Held),
        IEnumerable list => list.Cast<object?>().SelectMany(Held),
        _ when part.GetType().Namespace!.StartsWith("Varno.Game", StringComparison.Ordinal) => part.GetType().GetFields(Fields).SelectMany(f => Held(f.GetValue(part))),
        _ => [],
    };

    [Fact]
    public void Some_fields_mean_something_else()
    {
        Net.Cache.Take(new LoginRetrieveCollector2Res { EquipmentList = [new() { EquipmentID = 1 }, new() { EquipmentID = 2 }] });
        Net.Cache.Take(new DecomposeEquipmentRes { EquipmentList = [new() { EquipmentID = 1 }] });
        Assert.Equal([2], Net.dicEquip.Keys);

        Net.Cache.Take(new RetrieveGachaRecordRes { GachaGuaranteeRecordList = [new() { GroupID = 4, Value = 10 }] });
        Net.Cache.Take(new GachaRes { GachaGuaranteeRecord = new() { GroupID = 4, Value = 11 }, GachaEventRecord = new() { GachaEventID = 3 } });
        Assert.Equal((10, true), (Net.dicGachaGuaranteeRecord[4], Net.dicGacha.ContainsKey(3)));

        // A whole list leaves nothing of the old one; claimed mail moves to the other.
        Net.Cache.Take(new RetrieveMailListRes { MailList = [new() { MailID = 1 }, new() { MailID = 2 }] });
        Net.Cache.Take(new RetrieveMailListRes { MailList = [new() { MailID = 2 }, new() { MailID = 3 }] });
        Net.Cache.Take(new RetrieveMailItemRes { MailIDList = [3], ReservedTime = 99 });
        Assert.Equal([2], Net.dicMail.Keys);
        Assert.Equal(99, Net.dicReservedMail[3].netMailInfo!.ReservedTime);
    }
}
