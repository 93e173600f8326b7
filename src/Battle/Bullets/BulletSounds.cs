using System.Diagnostics.CodeAnalysis;

namespace Varno.Battle;

/// <summary>What is heard of a shot: its start, its hits, and what stops it.</summary>
internal sealed class BulletSounds(BulletBase bullet)
{
    private static readonly string[] Guard = ["HitSE", "ht_guard03", ""];

    private string[] _use = ["", "", ""], _hit = ["", "", ""], _guard = Guard;
    private bool _hasHit;

    /// <summary>Something hard was in the way.</summary>
    public bool MetWall { get; set; }
    /// <summary>Whomever it hits now sounds hard.</summary>
    public bool IsDulled { get; set; }
    /// <summary>Its row says what is heard when something stops it.</summary>
    public bool Clatters => _guard != Guard;
    /// <summary>Its end is heard although it hit nobody.</summary>
    public bool EndIsHeard { get; set; }

    /// <summary>Where it is heard: at itself, unless somebody lends it his own.</summary>
    [AllowNull]
    public VarnoZorSource Source
    {
        get
        {
            if (field is not null && EngineObject.Exists(field)) return field;
            field = bullet.SceneObject.GetOrAdd<VarnoZorSource>();
            field.Initial(VarnoSSType.HIT);
            return field;
        }
        set;
    }

    public void Load(SKILL_TABLE row)
    {
        VarnoTableHelper rows = VarnoTableHelper.Instance;
        (_use, _hit, _guard) = (rows.ParseSE(row.s_USE_SE), rows.ParseSE(row.s_HIT_SE), rows.ParseSE(row.s_HIT_BLOCK_SE));
        bool own = _guard[0] is not ("" or "null");
        if (!own) _guard = Guard;
        (EndIsHeard, MetWall, _hasHit, IsDulled) = (own, false, false, false);
    }

    public void Begin()
    {
        MetWall = false;
        if (bullet.isMuteSE || _use[0].Length == 0 || _use[2].Length == 0 && bullet.Shooter?.Sounds.IsNew(_use[1]) == false) return;
        Source.UpdateDistanceCall();
        if (bullet.isForceSE) Source.ForcePlaySE(_use[0], _use[1]);
        else Source.PlaySE(_use[0], _use[1]);
    }

    /// <summary>Sounds that last have a cue of their own for the end.</summary>
    public void End()
    {
        if (_use[0].Length > 0 && _use[2].Length > 0) Source.PlaySE(_use[0], _use[2]);
    }

    public void Pause(bool paused)
    {
        if (!bullet.isMuteSE) Source.Pause(paused);
    }

    public void Blocked()
    {
        if (bullet.isForceSE) Source.ForcePlaySE(_guard[0], _guard[1]);
        else Source.PlaySE(_guard[0], _guard[1]);
    }

    /// <summary>At its end: what it ran into, unless a hit was heard already. A burst sounds like a hit, whomever it meets.</summary>
    public void Impact(bool bursts)
    {
        if (bursts && _guard == Guard)
        {
            if (!_hasHit && _hit[0].Length > 0) Source.PlaySE(_hit[0], _hit[1]);
        }
        else if (MetWall || EndIsHeard) Blocked();
    }

    /// <summary>A machine clangs by itself, whatever hits it.</summary>
    public void Hit(StageObjBase? target)
    {
        (EndIsHeard, _hasHit) = (false, true);
        if (target is RideArmorController) return;
        var hero = target as VarnoCharacter;
        if (hero is { IsLocalPlayer: true, UseHitSE: true }) Source.PlaySE("HitSE", "ht_player01");
        else if ((hero is null || hero.IsLocalPlayer || hero.UseHitSE) && (IsDulled ? _guard : _hit) is [{ Length: > 0 } sheet, var cue, ..]) Source.PlaySE(sheet, cue);
    }

    /// <summary>Nothing came through.</summary>
    public void Guarded(StageObjBase target)
    {
        (EndIsHeard, _hasHit) = (false, true);
        if (target is EnemyControllerBase { GuardSE: [var sheet, var cue, ..] }) target.PlaySE(sheet, cue);
        else Source.PlaySE("HitSE", "ht_guard02");
    }
}
