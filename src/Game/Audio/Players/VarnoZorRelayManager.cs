using System.Text;
using Varno.Game.Heroes;

namespace Varno.Game;

/// <summary>Tells each hero's controller, by the name of its class, which sounds follow what the hero does.</summary>
public sealed class VarnoZorRelayManager : SceneSingleton<VarnoZorRelayManager>
{
    public const string DataName = "RelayParam";

    private List<VarnoZorRelay.CharacterParam> listCharacterParam = [];

    /// <summary>The list has been answered, whatever is in it.</summary>
    public bool InitOK { get; private set; }

    public void Init() => VarnoWebRequestLoad.Instance.Load(VarnoWebRequestLoad.LoadType.UNIQUE, AudioManager.ServerFolder + DataName, VarnoWebRequestLoad.LoadingFlg.TEXT_DEFAULT, (bytes, _) =>
    {
        InitOK = true;
        Read(Encoding.UTF8.GetString(bytes ?? []));
    });

    /// <summary>Takes over a sealed list; false when there is nothing in it.</summary>
    public bool Read(string text)
    {
        listCharacterParam = JsonHelper.TryDeserialize(AesCrypto.Decode(text), out List<VarnoZorRelay.CharacterParam>? list) ? list : [];
        return listCharacterParam.Count > 0;
    }

    /// <summary>The sounds that play when the hero begins to do something.</summary>
    public List<VarnoZorRelay.CharacterParam> GetCharacterUpdateParam(string controller) => listCharacterParam.FindAll(p => p.Controller == controller
        && p.AudioType is not (VarnoZorRelay.AudioType.TELEPORT or VarnoZorRelay.AudioType.CHARGE_SHOT)
        && p is { MainStatus: not HeroStatus.MainStatus.NONE, SubStatus: not HeroStatus.SubStatus.NONE });

    public VarnoZorRelay.CharacterParam? GetCharacterTeleportParam(string controller) => First(controller, VarnoZorRelay.AudioType.TELEPORT);
    public VarnoZorRelay.CharacterParam? GetCharacterChargeShotParam(string controller) => First(controller, VarnoZorRelay.AudioType.CHARGE_SHOT);
    public VarnoZorRelay.CharacterParam? GetCharacterCallPetParam(string controller) => listCharacterParam.Find(p => p.Controller == controller && p.PetSE is not null);

    private VarnoZorRelay.CharacterParam? First(string controller, VarnoZorRelay.AudioType type) => listCharacterParam.Find(p => p.Controller == controller && p.AudioType == type);
}
