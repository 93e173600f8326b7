namespace Varno.LocalServer;

/// <summary>What clearing a stage brings: experience, coppers, practice and things, more of them while a festival doubles something, or favours who was there.</summary>
internal sealed class StagePay(Call call, STAGE_TABLE stage, int hero, params int[] weapons)
{
    /// <summary>A drop's chance counts in ten thousandths.</summary>
    public const int Always = 10000;
    private const int Common = 100;
    /// <summary>So much luck makes finds one percent more likely.</summary>
    private const int LuckOfPercent = 2;

    private readonly Dictionary<(RewardType Type, int Id), long> _drops = [];
    private readonly List<EVENT_TABLE> _festivals = [.. new KeptBelongings(call).Festivals.Where(e => StageBonus.Means(e, stage))];
    private readonly List<SERVICE_TABLE> _services = [.. new KeptBelongings(call).Services.Where(s => StageBonus.Means(s, stage))];
    private readonly int _luck = new Strength(call).Luck / LuckOfPercent;
    private long _exp, _money, _practice;
    private int _clears;

    public int Exp => Limit(_exp);
    public int Money => Limit(_money);
    public int Practice => Limit(_practice);
    public NetRewardsEntity Rewards { get; } = new();
    public List<NetItemInfo> Items { get; } = [];
    /// <summary>Who was there, if the player has them.</summary>
    public List<NetCharacterInfo> Heroes { get; } = [.. new[] { hero }.Select(call.Player.Heroes.GetValueOrDefault).OfType<NetCharacterInfo>()];
    public List<NetWeaponInfo> Weapons { get; } = [.. weapons.Distinct().Select(call.Player.Weapons.GetValueOrDefault).OfType<NetWeaponInfo>()];

    public void AddFirstClear() => Add(1, stage.n_FIRST_EXP, stage.n_FIRST_MONEY, stage.n_FIRST_REWARD, Common);

    /// <summary>A stage that was shared. Its first prizes are for whoever had no star there yet, and none are left after so many clears a day.</summary>
    public void AddShared(bool isFirst, bool hadStars, bool paysThings) => Add(1, isFirst ? stage.n_FIRST_EXP : stage.n_GET_EXP, isFirst ? stage.n_FIRST_MONEY : stage.n_GET_MONEY,
        !paysThings ? 0 : hadStars ? stage.n_FIRST_REWARD : stage.n_GET_REWARD, Common);

    /// <summary>Clears after the first one; the percentage is for those that nobody fought. Floors of the Hot Stairs name their daily stones in the place of things.</summary>
    public void AddClears(int count, int percent = Common) => Add(count, stage.n_GET_EXP, stage.n_GET_MONEY, stage.n_TYPE == (int)StageType.Tower ? 0 : stage.n_GET_REWARD, percent);

    private void Add(int count, int exp, int money, int drops, int percent)
    {
        _clears += count;
        _exp += (long)exp * count * Rate(BonusType.BONUS_EXP) / Common * percent / Common;
        _money += (long)money * count * Rate(BonusType.BONUS_GOLD) / Common * percent / Common;
        _practice += (long)stage.n_PROF * count * Rate(BonusType.BONUS_PROF) / Common * percent / Common;
        List<GACHA_TABLE> rows = drops > 0 ? [.. call.Tables.Of<GACHA_TABLE>().Values.Where(d => d.n_GROUP == drops)] : [];
        foreach (GACHA_TABLE drop in rows)
        {
            long chance = drop.n_VALUE <= 0 ? Always : (long)drop.n_VALUE * Rate(BonusType.BONUS_DROPRATE) / Common, amount = 0;
            for (int i = 0; i < count; i++)
                if (Random.Shared.Next(Always) < chance) amount += Random.Shared.Next(drop.n_AMOUNT_MIN, Math.Max(drop.n_AMOUNT_MIN, drop.n_AMOUNT_MAX) + 1);
            var what = ((RewardType)drop.n_REWARD_TYPE, drop.n_REWARD_ID);
            _drops[what] = _drops.GetValueOrDefault(what) + amount * Rate(BonusType.BONUS_DROPAMOUNT, drop.n_REWARD_ID) / Common * percent / Common;
        }
    }

    /// <summary>In percent: festivals, bought services, what burns in the guild's chimney and, for finds, luck add up. A festival for drops may name the one that it means.</summary>
    private int Rate(BonusType type, int item = 0) => Math.Max(0, Common
        + _festivals.Where(e => e.n_BONUS_TYPE == (int)type && Favours(e) && (item == 0 || e.n_DROP_ITEM == 0 || e.n_DROP_ITEM == item)).Sum(e => StageBonus.Change(type, e.n_BONUS_RATE))
        + _services.Where(s => s.n_TYPE_3 == (int)type).Sum(s => StageBonus.Change(type, s.n_TYPE_4))
        + Guilds.WorksChimney.Boost(type, stage, call) + (type == BonusType.BONUS_DROPRATE ? _luck : 0));

    private bool Favours(EVENT_TABLE festival) => (SpType)festival.n_SP_TYPE switch { SpType.Weapon => weapons.Contains(festival.n_SP_ID), SpType.Character => festival.n_SP_ID == hero, _ => true };

    /// <summary>Missions ask how many stages were cleared, and the Shelf by whom.</summary>
    public void Count(int clears)
    {
        MissionRules.CountClears(call, stage, clears, weapons);
        Heroes.ForEach(own => own.PveCount += clears);
        Weapons.ForEach(own => own.PveCount += clears);
    }

    /// <summary>Hands everything over. Practice goes to each weapon that was there.</summary>
    public void Give()
    {
        call.AddExp(Exp);
        Items.Add(call.Change(call.Tables["ITEMID_MONEY"], Money));
        Weapons.ForEach(own => own.Prof = Limit((long)own.Prof + Practice));
        EventRules.Find(_clears, call, (item, amount) => _drops[(RewardType.Item, item)] = _drops.GetValueOrDefault((RewardType.Item, item)) + amount);
        foreach (((RewardType type, int id), long amount) in _drops)
        {
            call.Give(Rewards, type, id, Limit(amount));
            if (type == RewardType.Item) EventRules.Collect(stage, id, Limit(amount), call);
        }
    }

    private static int Limit(long value) => (int)Math.Min(value, int.MaxValue);
}
