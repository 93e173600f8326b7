namespace Varno.Battle;

/// <summary>What poison and fire take from a fighter again and again.</summary>
internal sealed class PeriodDamage(PerBuffManager buffs)
{
    private readonly HurtPassParam _hit = new() { IsAilment = true };

    /// <summary>One such loss. False when it was the last.</summary>
    public bool Strike(StageObjBase owner, PerBuff poison)
    {
        if (owner is VarnoCharacter && Outcome.IsWon || StageUpdate.gbIsNetGame && !IsDecidedHere(owner, poison.sPlayerID)) return true;
        var room = VarnoBattleServerManager.Instance;
        string adder = poison.sPlayerID;
        int damage = poison.nStack;
        _hit.dmg = owner.IsUnBreak() || owner.IsUnBreakX() || owner.IsInvincible ? 0 : damage;
        _hit.owner = StageUpdate.gbIsNetGame ? room.GetPlayerName(adder) : "";
        _hit.SetIsPlayer(IsPlayer(adder));

        BulletBase.DmgStack news = Fight.Now.Hit;
        news.Begin(owner, adder, damage);
        news.sOwner = _hit.owner;
        owner.Hurt(_hit);
        news.End(owner);
        int shown = owner.Hp > 0 ? news.Lost : damage;
        owner.ShowDamage(shown, shown > 0 ? DamageType.Normal : DamageType.Reduce);
        news.Send();
        Merits.Damage(owner, news);
        if (owner.Hp > 0) return true;
        Merits.Kill(owner, adder);
        StageResManager.GetStageUpdate()?.TriggerStageQuest(null, buffs, 0);
        return false;
    }

    private static bool IsPlayer(string id) => id == GameServerService.Instance.PlayerIdentify || VarnoBattleServerManager.Instance.HasPlayer(id);

    /// <summary>Whoever gave the poison works it out; if no player did, the hero's own player or the host.</summary>
    private static bool IsDecidedHere(StageObjBase owner, string adder)
    {
        if (adder == GameServerService.Instance.PlayerIdentify) return true;
        if (IsPlayer(adder)) return false;
        return owner is VarnoCharacter ? owner.CheckIsLocalPlayer() : StageUpdate.bIsHost;
    }
}
