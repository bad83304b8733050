/*
 * Builds the loading screen on a canvas of its own and shows the current step, the version and a
 * progress bar. Create makes the object, and created() sets Instance and the first texts. The
 * bar's group starts invisible and fades in only if loading takes long enough. Progress goes
 * through ShowShare, which keeps the slider, the number and shown_ in step.
 */
#include "game/ui/loading/loading_panel.h"

#include <array>

#include "engine/app/device.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/tables/update/s3_send_mgr.h"

namespace game {

// Stays empty until created() has run, so also when Create gets no canvas.
Ref<ApplicationLifecycleLoadingPanel> ApplicationLifecycleLoadingPanel::Instance;

namespace {

constexpr int AboveAll = 610;                   // even above tips
constexpr float Patience = 3, FadeTime = 0.5f;  // seconds; a quick start doesn't show the bar
constexpr int WholeBar = 1000;
constexpr float WholeBarTime = 0.5f;

// Columns follow StartLoadingStep. SetLoadContent looks up both indexes unchecked, so a new
// language or step needs its texts here too.
constexpr std::array<const char*, 5> words[] = {
    // indexed by LanguageType
    {"Launching…", "Loading resources…", "Initializing…", "Logging in…", "Entering game…"},  // English
    {"Iniciando...", "Cargando recursos...", "Inicializando...", "Iniciando sesión...",
     "Entrando en el juego..."},                                                         // Spanish
    {"正在启动", "正在加载资源", "正在初始化", "正在登录", "正在进入游戏"},              // ChineseSimplified
    {"正在啟動", "正在加載資源", "正在初始化", "正在登陸", "正在進入遊戲"},              // ChineseTraditional
    {"起動中", "リソースを読み込み中", "初期化中", "ログイン中", "ゲームを読み込み中"},  // Japanese
    {"Lancement…", "Chargement des ressources...", "Initialisation...", "Connexion...", "Accès au jeu…"},     // French
    {"Aktivieren ...", "Ressourcen laden ...", "Initialisieren ...", "Einloggen ...", "Spiel betreten ..."},  // German
    {"Lancio...", "Caricamento delle risorse...", "Inizializzazione...", "Accesso...",
     "Accesso al gioco..."},                                                                        // Italian
    {"Запуск...", "Загрузка ресурсов...", "Инициализация...", "Подключение...", "Вход в игру..."},  // Russian
    {"جارٍ الإطلاق...", "جارٍ الإطلاق...", "جارٍ الإطلاق....", "جارٍ الإطلاق...", "جارٍ الإطلاق..."},    // Arabic
    {"실행 중...", "리소스 로드 중...", "초기화 중...", "로그인 중...", "게임 입장..."},            // Korean
    {"Bắt đầu...", "Đang tải dữ liệu...", "Đang khởi tạo...", "Đang đăng nhập...",
     "Đang vào trò chơi..."},  // Vietnamese
    {"Meluncurkan...", "Memuat sumber daya...", "Menginisialisasi...", "Sedang masuk...",
     "Memasuki game..."},  // Indonesian
    {"Abrindo...", "Carregando recursos...", "Inicializando...", "Fazendo login...",
     "Entrando no jogo..."},                                                                       // Portuguese
    {"กำลังเปิด...", "กำลังโหลดทรัพยากร...", "กำลังเริ่มดำเนินการ...", "กำลังล็อกอิน...", "กำลังเข้าสู่เกม..."},  // Thai
    {"Başlatılıyor...", "Kaynaklar yükleniyor...", "Başlatılıyor...", "Giriş yapılıyor...",
     "Oyuna giriliyor..."},  // Turkish
};

AT_START(registerComponent<ApplicationLifecycleLoadingPanel>("ApplicationLifecycleLoadingPanel"));

}  // namespace

void ApplicationLifecycleLoadingPanel::Create() {
  Canvas* canvas = UIResourceCreator::CreateCanvas();
  if (!canvas) return;
  canvas->object().name = "Loading";
  canvas->order = AboveAll;
  UIResourceCreator::Instantiate("UI/Loading/Loading", &canvas->object());
}

void ApplicationLifecycleLoadingPanel::describe(Fields<ApplicationLifecycleLoadingPanel>& f) {
  using Panel = ApplicationLifecycleLoadingPanel;
  f.need(FIELDS(Panel, SliderLoadingProgress, TextProgress, Text_LoadContent, Text_Version, loadingCanvasGroup));
}

void ApplicationLifecycleLoadingPanel::created() {
  Instance = this;
  SetLoadContent(StartLoadingStep::eStartUp);
  SliderLoadingProgress->SetMaxValue(WholeBar);
  ShowShare(0);
  Text_Version->set(Utils::FormatString("{0}.{1}.{2}", facts().version, facts().versionCode, S3SendMgr::GetVersion()));
  loadingCanvasGroup->alpha = 0;
  // Runs in real time: invisible for 3 seconds, then half a second of fading. ShowsBar reads the
  // same alpha, so it turns true only when the fade begins.
  sequence().wait(Patience).append(fade(loadingCanvasGroup, 1, FadeTime).ease(Ease::Linear)).real().target(this);
}

void ApplicationLifecycleLoadingPanel::SetLoadContent(StartLoadingStep step) {
  Text_LoadContent->set(words[size_t(LanguageManager::Instance().CurrentLanguage())][size_t(step)]);
}

void ApplicationLifecycleLoadingPanel::SetLoadingPercent(int percent, bool force) {
  // Two animations at once would both write the share, so the old one ends first. The next starts
  // from shown_, wherever the bar has got to, and so doesn't jump.
  running_.kill();
  if (force) return ShowShare(0);
  const float to = float(percent) / 100;
  running_ = sequence()
                 .append(tween<float>([this] { return shown_; }, [this](float share) { ShowShare(share); }, to,
                                      std::abs(to - shown_) * WholeBarTime)
                             .ease(Ease::Linear))
                 .real()
                 .target(this);
}

// Takes a share from 0 to 1, not a percentage; the text is rounded, so 0.456 reads as 46 percent.
// Storing it gives the next animation its starting point.
void ApplicationLifecycleLoadingPanel::ShowShare(float share) {
  shown_ = share;
  SliderLoadingProgress->SetCurrentPercent(share);
  TextProgress->set(LanguageManager::Instance().FormatShare(std::lround(share * 100)));
}

}  // namespace game
